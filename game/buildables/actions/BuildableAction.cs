/*
 * Draws a ring command's icon, label and description from the one ActionData that a subclass
 * returns as Look, read anew at the time of the call, so that a command such as on and off can
 * change its face with the building's state. IsEnabled and IsInteractable are answered from the
 * building, and Trigger carries the command out on it.
 */
namespace WrackleGame;

/// <summary>A command of a building's ring of actions; its look may follow the building's state.</summary>
public abstract class BuildableAction : ISelectableActionBase<Buildable>
{
    protected abstract ActionData Look { get; }

    /// <summary>
    /// Hides that Selectable may be null: the IsEnabled of on and off matches on Selectable itself,
    /// so that no selection gives false instead of a null reference.
    /// </summary>
    protected Buildable Building => Selectable!;

    public override Sprite? GetIcon() => Look.Icon;

    public override TermRef GetLabel() => Look.Label;

    public override TermRef GetDescription() => Look.Description;

    public override void RadialMenuDeselect(RadialMenu menu) => menu.ClearBuildable();
}

public sealed class BuildableActionChangeName : BuildableAction
{
    [Authored] ActionData _data;

    protected override ActionData Look => _data;

    public override void Trigger()
    {
        // The callback keeps the building of this moment, so a later change of selection can't
        // send the name to another one.
        var building = Building;
        if (building.Community.IsPlayerCommunity()) PlaceablePanel.AskForName(building.Name, name => building.Name = name);
    }
}

public sealed class BuildableActionOnOff : BuildableAction
{
    [Authored] ActionData _on, _off;
    [Authored] TermRef _notFinished;

    // Switching off a heart or a walkway would have it build pontoons in its place.
    public override bool IsEnabled => Selectable is { IsAlive: true, Properties.ShowActivationElement: true };

    public override bool IsInteractable => base.IsInteractable && !Building.IsInConstruction();

    protected override ActionData Look => Building.IsActive ? _on : _off;

    public override TermRef GetDescription() => IsInteractable ? base.GetDescription() : _notFinished;

    public override void Trigger()
    {
        if (Building.IsActive) Building.Deactivate();
        else Building.Activate();
    }
}

public sealed class BuildableActionSurvivalGuide : BuildableAction
{
    [Authored] ActionData _data;

    public override bool IsEnabled => SurvivalGuideManager.HasPage(Building.Properties);

    protected override ActionData Look => _data;

    public override void Trigger() =>
        StringEvent.Dispatch(GameEventType.OpenSurvivalGuidePage, Building.Properties.SurvivalGuideIdentifier);
}

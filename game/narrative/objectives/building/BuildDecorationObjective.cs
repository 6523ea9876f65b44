/*
 * Counts events about one authored decoration, which the player has to build, place or pick in the
 * build menu, depending on the required action. Initialize subscribes to the event type that
 * belongs to that action, and OnDecorationEvent hands each match to the inherited counter.
 */
namespace WrackleGame;

/// <summary>As <see cref="BuildObjective"/>, for a crop or an ornament. Those from before the quest don't count.</summary>
public sealed class BuildDecorationObjective : CountingObjective
{
    [Authored] DecorationProperties _decoration = null!;
    [Authored] BuildAction _requiredBuildAction;

    public BuildDecorationObjective() => _supportedDialogueTriggers.Add(DialogueTriggerType.OnBuildableSelected);

    /// <summary>
    /// An authored amount applies to Build alone. With an amount of 5, Place and SelectInBuildMenu
    /// still ask for 1.
    /// </summary>
    protected override int Goal => _requiredBuildAction == BuildAction.Build ? base.Goal : 1;

    public override object? Way =>
        _decoration is { ShowToggle: true, IsToggleEnabled: true } && !IsCompleted() ? _decoration : base.Way;

    public override IEnumerable<ResearchUnlockable> ReturnWanted() => [_decoration];

    public override void Initialize()
    {
        // When this returns false there is nothing left to count, so no listener is added.
        if (!StartCounting()) return;
        Listen(_requiredBuildAction switch
        {
            BuildAction.Build => GameEventType.DecorationBuilt,
            BuildAction.Place => GameEventType.DecorationPlaced,
            _ => GameEventType.DecorationSelectedInBuildMenu,
        }, OnDecorationEvent);
    }

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        SelectedExtension<DecorationSlots>(target, dialogueTriggerType).Exists();

    public override string GetNonLocalizedDescription() => BuildObjective.Describe(_requiredBuildAction, _decoration);

    public override string? GetParameterValue(string name) =>
        name == "DECORATION" ? _decoration.Name : base.GetParameterValue(name);

    protected override int GetStartingCount() => 0;

    void OnDecorationEvent(GameEvent? gameEvent)
    {
        // The event type covers all decorations, so the properties are compared to leave out other
        // kinds.
        if (gameEvent is DecorationEvent news && news.Properties == _decoration) CountOne();
    }
}

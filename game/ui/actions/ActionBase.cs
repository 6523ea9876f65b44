namespace WrackleGame;

/// <summary>
/// One thing the player can do from a menu or a button: change the speed, open a panel, upgrade a building. Whoever shows it asks
/// it for its looks and state and doesn't know what it does.
/// </summary>
public abstract class ActionBase : Asset, ITooltipProvider
{
    /// <summary>False keeps it out of the radial menu, and its place there empty.</summary>
    public virtual bool IsEnabled => true;

    /// <summary>False shows it greyed.</summary>
    public abstract bool IsInteractable { get; }

    /// <summary>
    /// It stands for how things are now: the current speed, the open overlay. A gamepad's quick menu opens on it.
    /// </summary>
    public virtual bool IsSelected => false;

    public abstract void Trigger();

    /// <summary>The ring's highlight came to its option: it may fill the menu with details.</summary>
    public virtual void RadialMenuSelect(RadialMenu menu) { }

    public virtual void RadialMenuDeselect(RadialMenu menu) { }

    public abstract Sprite? GetIcon();

    public virtual TermRef GetLabel() => throw new NotImplementedException($"{this} has no label");

    public virtual TermRef GetDescription() => throw new NotImplementedException($"{this} has no description");

    public virtual string GetTooltip(TooltipBuilder tooltipBuilder) =>
        throw new NotImplementedException($"{this} has no tooltip");
}

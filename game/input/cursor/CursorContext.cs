namespace WrackleGame;

/// <summary>
/// What the pointer, or the crosshair of a gamepad, can do with what lies under it while no tool is in hand. The first context
/// that takes a frame has it.
/// </summary>
public abstract class CursorContext : Asset
{
    [Authored] TermRef _title;
    [Authored] TermRef _description;

    public TermRef Title => _title;
    public TermRef Description => _description;

    public virtual bool Interactable => WrackleInputManager.HasCrosshair;

    public abstract Sprite? CrosshairIcon { get; }
    public abstract SelectionLink? SelectionLink { get; }

    /// <summary>In the ring around the crosshair.</summary>
    public virtual IReadOnlyList<ActionBase> Actions => [];

    public abstract bool TryActivate(CursorManager cursorManager);
    public abstract void Deactivate();

    /// <summary>Opens its menu on its own input.</summary>
    public abstract void EnableRadialMenu();
}

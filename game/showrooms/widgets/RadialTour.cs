namespace WrackleGame;

/// <summary>Opens the ring as soon as a gamepad is touched, without a thing in the world.</summary>
public sealed class RadialTour : Component
{
    [Authored] RadialShow _context = null!;

    protected override void OnFrame()
    {
        if (!RadialMenu.IsEnabled) RadialMenu.Enable(_context);
    }
}

public sealed class RadialShow : CursorContext
{
    [Authored] ActionBase[] _actions = [];

    public override IReadOnlyList<ActionBase> Actions => _actions;
    public override Sprite? CrosshairIcon => null;
    public override SelectionLink? SelectionLink => null;

    public override bool TryActivate(CursorManager cursorManager) => false;

    public override void Deactivate() { }

    public override void EnableRadialMenu() { }
}

/// <summary>Remembers that it was done.</summary>
public sealed class ShownAction : SimpleAction
{
    [Authored] bool _isLocked;

    public int TimesDone { get; private set; }

    public override bool IsInteractable => !_isLocked;

    public override void Trigger() => TimesDone++;
}

namespace WrackleGame;

/// <summary>A row of toggles that the shoulder buttons of a gamepad leaf through, in a panel beside the town.</summary>
[Order(-1)] // Before the button that stops time: the press that leafs through them is theirs alone.
public sealed class ToggleTabs : UiElement, ICtlmapComponent
{
    readonly CtlmapAction _next = new(CtlmapConsts.Action.Right_Shoulder, new("Hint_NextTab"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };

    SelectableGroup? _panel;

    int ICtlmapComponent.ActionId => _next.ActionId;

    int ICtlmapComponent.Priority => 0;

    protected override void OnCreated() => _panel = GetInParents<SelectableGroup>();

    protected override void OnEnabled() => UIManager.AddCtlmapActionInfo(_next);

    protected override void OnDisabled() => UIManager.RemoveCtlmapActionInfo(_next);

    protected override void OnFrame()
    {
        // A drawer that opened beside the panel, and what was taken from it, use the same buttons.
        if (UIManager.State != UIState.Normal || !_panel.Exists() || !_panel.HasFocus) return;
        if (WrackleInputManager.GetShoulderStep() is not 0 and var step) Leaf(step);
    }

    void Leaf(int step)
    {
        var shown = GetAllInChildren<Toggle>().FindAll(static tab => tab.IsActiveAndEnabled);
        if (shown.Count < 2) return;
        CtlmapPriorities.TakePress(this);
        var next = shown.GetValueWrapped(shown.FindIndex(static tab => tab.IsOn) + step);
        next.IsOn = true;
        _panel!.Select(next);
    }
}

namespace WrackleGame;

/// <summary>A row of toggles that the shoulder buttons of a gamepad leaf through, in a panel beside the town.</summary>
public sealed class ToggleTabs : UiElement
{
    readonly CtlmapAction _next = new(CtlmapConsts.Action.Right_Shoulder, new("Hint_NextTab"))
    {
        InfoBarFlags = InputFlags.Joystick,
    };

    SelectableGroup? _panel;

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
        var next = shown.GetValueWrapped(shown.FindIndex(static tab => tab.IsOn) + step);
        next.IsOn = true;
        _panel!.Select(next);
    }
}

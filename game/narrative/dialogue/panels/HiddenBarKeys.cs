namespace WrackleGame;

/// <summary>A talk takes the place of the bottom bar. Meanwhile its box answers the keys of the bar's buttons.</summary>
public sealed class HiddenBarKeys : UiElement
{
    [Authored] SceneObject _bar = null!;
    [Authored] TermRef _answer;

    List<UIInteractable>? _buttons;

    protected override void OnFrame()
    {
        if (_bar.ActiveInHierarchy || UIManager.State != UIState.Normal) return;
        _buttons ??= _bar.GetAllInChildren<UIInteractable>(includeInactive: true);
        if (!_buttons.Exists(IsPressed)) return;
        var box = RectTransform.ScreenRect;
        TooltipPanel.DisplayErrorTooltip(this, new(box.Center.X, box.Max.Y), _answer.Text, isPointedAt: false);
    }

    protected override void OnDisabled() => TooltipPanel.CloseErrorTooltip(this);

    // The chart opens during a talk, too.
    static bool IsPressed(UIInteractable button) => button is not MapUIInteractable
        && button.CtlmapAction != UIInteractable.NoAction && WrackleInputManager.GetButtonDown(button.CtlmapAction);
}

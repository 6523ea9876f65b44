using System.Collections;

namespace WrackleGame;

/// <summary>A message box: title, message, perhaps a picture, and one or two buttons. It lies over everything else.</summary>
public class DialogPanel : Panel, IFocusTarget
{
    const string Timer = "%TIMER%";
    const float OpenSeconds = 0.15f;

    [Authored] RectTransform _window = null!;
    [Authored] Label _title = null!;
    [Authored] Label _message = null!;
    [Authored] Image? _icon;
    [Authored] Button _buttonOk = null!;
    [Authored] Button _buttonCancel = null!;
    [Authored(Default = "teal")] BoxStyle _safeStyle = null!;
    [Authored(Default = "button")] BoxStyle _otherStyle = null!;

    SceneObject? _selectedBefore;
    int _openedIn;

    /// <summary>What it shows.</summary>
    public DialogProperties Properties { get; private set; } = null!;

    /// <summary>Without one it waits for something else than an answer, such as a key.</summary>
    public bool HasButton => Properties.EnableCancelButton || Properties.EnableConfirmButton;

    protected Button OkButton => _buttonOk;

    /// <summary>What keys and pads act on when it opens.</summary>
    protected virtual Selectable FirstSelected => SafeButton;

    /// <summary>Escape says no to a question, and closes what asks nothing.</summary>
    protected virtual bool ClosesOnEscape => true;

    /// <summary>The bright one: it gives nothing up.</summary>
    Button SafeButton => Properties is { EnableConfirmButton: false } or { ConfirmDestroys: true, EnableCancelButton: true }
        ? _buttonCancel
        : _buttonOk;

    /// <summary>It lies over all lists and windows.</summary>
    public int Priority => int.MaxValue;

    public SceneObject SelectedSceneObject => HasSelection ? EventSystem.Current!.Selected! : FirstSelected.SceneObject;

    public bool SelectedSceneObjectIsActiveAndEnabled => true;

    bool HasSelection => EventSystem.Current?.Selected is { } selected && selected.Transform.IsChildOf(Transform);

    protected override void OnCreated()
    {
        _buttonOk.Clicked.Add(Ok);
        _buttonCancel.Clicked.Add(Cancel);
    }

    /// <summary>Without a message it shows the properties' own.</summary>
    public virtual void Initialize(DialogProperties properties, string? message)
    {
        message = message.GetOrDefault(properties.ReturnMessage());
        SetProperties(properties, message);
        Open(ID, null);
        if (properties.Timed) StartRoutine(CountDown(properties.TimeOut, message));
    }

    protected virtual void SetProperties(DialogProperties properties, string message)
    {
        Properties = properties;
        _title.Text = properties.ReturnTitle();
        _message.Text = message;
        _message.Align = properties.MessageAlignment;
        _message.SceneObject.SetActive(message.Length > 0);
        ShowButton(_buttonCancel, properties.EnableCancelButton, properties.LocalizedCancelButtonText);
        ShowButton(_buttonOk, properties.EnableConfirmButton, properties.LocalizedConfirmButtonText);
        if (!_icon.Exists()) return;
        _icon.Sprite = properties.Icon;
        _icon.SceneObject.SetActive(properties.Icon is not null);
    }

    public virtual void Ok() => PopUpDialog.Instance?.AnswerDialog(true);

    public virtual void Cancel() => PopUpDialog.Instance?.AnswerDialog(false);

    /// <summary>A box that goes away by itself said no.</summary>
    public override void Close() => Cancel();

    /// <summary>The question is answered.</summary>
    public void Hide()
    {
        if (!IsOpen()) return;
        base.Close();
        EventSystem.SpendPress();
        FocusManager.ReleaseFocus(this);
        if (_selectedBefore is not { IsAlive: true, ActiveInHierarchy: true } selected) return;
        EventSystem.Current?.Select(selected);
        // Its list takes the selection to the row that it remembers, and would scroll away to another.
        if (selected.Get<Selectable>() is { } control)
            selected.GetInParents<SelectableGroup>().OrNull()?.OnCurrentSelectedSelectableChanged(control);
    }

    protected override void OnOpened(IPanelContext? context)
    {
        (_selectedBefore, _openedIn) = (EventSystem.Current?.Selected, Frame.Number);
        FirstSelected.Select();
        FocusManager.RequestFocus(this);
        EventSystem.SpendPress();
        _window.LocalScale = new(0.85f);
        StartRoutine(Tweener.TweenRoutine(OpenSeconds, Easing.SineOut, true, new TransformScaleTweener(_window, 1)));
    }

    // A gamepad's "back" is never typed, so every box hears it. The press that brought it up doesn't count.
    protected override void OnFrame()
    {
        var isHeard = HasButton && (ClosesOnEscape || Devices.LastUsed is DeviceKind.Gamepad);
        if (!isHeard || _openedIn == Frame.Number) return;
        if (!WrackleInputManager.TryTakeUICancel()) return;
        if (Properties.EnableCancelButton) Cancel();
        else Ok();
    }

    // Nothing below it can be reached, with keys and pads neither.
    protected override void OnLateFrame()
    {
        if (!EventSystem.ShowsSelection || HasSelection) return;
        FirstSelected.Select();
        // After a mouse the first key only brings the selection back; "yes" shouldn't need two.
        if (WrackleInputManager.GetUISubmit() && FirstSelected is ISubmitHandler button) button.OnSubmit(new());
    }

    public void OnFocusGained() { }

    public void OnFocusLost() { }

    public void OnCurrentSelectedSelectableChanged(Selectable control) { }

    IEnumerator CountDown(float seconds, string message)
    {
        for (; seconds > 0; seconds -= Clock.UnscaledDelta)
        {
            _message.Text = message.Replace(Timer, FormattableString.Invariant($"<b>{seconds:0}</b>"),
                StringComparison.OrdinalIgnoreCase);
            yield return null;
        }
        Close();
    }

    void ShowButton(Button button, bool isShown, TermRef text)
    {
        button.SceneObject.SetActive(isShown);
        button.Get<Image>()!.Style = button == SafeButton ? _safeStyle : _otherStyle;
        if (button.GetInChildren<Label>(includeInactive: true) is { } label) label.Term = text;
    }
}

namespace WrackleGame;

/// <summary>
/// Asks the player something, one thing at a time: a message box, or a prompt for a text. Nothing else can be done meanwhile:
/// "cancel" doesn't reach what lies below. It closes a message or a prompt, and says no to a question.
/// </summary>
public sealed class PopUpDialog : UiElement, IUIFlagsProvider
{
    static readonly PerScene<PopUpDialog?> Current = new(() => null);

    [Authored] DialogPanel _generalDialogPanel = null!;
    [Authored] InputPanel _bigInputPanel = null!;
    [Authored] InputPanel _smallInputPanel = null!;
    /// <summary>Those that are opened by their id; of several the last.</summary>
    [Authored] DialogProperties[] _dialogProperties = [];

    readonly List<(DialogProperties Properties, string? Message)> _queuedPopUps = [];
    readonly List<ICtlmapAction> _hints =
    [
        new CtlmapAction(CtlmapConsts.Action.UISubmit, new("Hint_Choose")) { InfoBarFlags = InputFlags.Joystick },
        new CtlmapAction(CtlmapConsts.Action.UICancel, new("Hint_Back")) { InfoBarFlags = InputFlags.Joystick },
    ];
    UIState? _pause;
    bool _isUp;

    [OnlyAlive] public static PopUpDialog? Instance => Current.Value.OrNull();

    /// <summary>A gamepad has all its buttons for the answer.</summary>
    PanelContainerFlags IUIFlagsProvider.Flags =>
        PanelContainerFlags.BlockCursorContext | PanelContainerFlags.BlockCameraInput | PanelContainerFlags.BlockDPadInput
        | PanelContainerFlags.BlockDrifterOverview | PanelContainerFlags.BlockNotificationHandler
        | PanelContainerFlags.BlockGameSpeed;

    bool IUIFlagsProvider.BlockCancel => false;

    /// <summary>False while a question waits for its answer.</summary>
    public static bool CanPopup => Instance is not { _isUp: true };

    /// <summary>Something waits that is answered by yes or no, and not by a text.</summary>
    public static bool AwaitsDecision => Instance is { _isUp: true } dialog && dialog._generalDialogPanel.IsOpen();

    /// <summary>What a gamepad's buttons do while a question waits, and nothing else. None without one.</summary>
    public static List<ICtlmapAction>? Hints => Instance is not { _isUp: true } dialog ? null
        : AwaitsDecision && !dialog._generalDialogPanel.HasButton ? [] : dialog._hints;

    /// <summary>The answer to the message box that is up. Whoever listens hears one answer and is then forgotten.</summary>
    public Signal<bool> DialogFeedbackEvent { get; private set; } = new();

    /// <summary>The answer to the prompt that is up: the text, and whether the player confirmed it. Heard once too.</summary>
    public Signal<string, bool> InputEvent { get; private set; } = new();

    /// <summary>Called once when what is up now closes, however it does.</summary>
    public Action? OnPopUpClosed { get; set; }

    /// <summary>False while another one is up. The message replaces that of the properties, with names filled in.</summary>
    public bool TryOpenPopUpDialog(DialogProperties properties, string? message = null, Action<bool>? answered = null)
    {
        if (_isUp) return false;
        Claim(properties, UIState.Paused);
        if (answered is not null) DialogFeedbackEvent.Add(answered);
        _generalDialogPanel.Initialize(properties, message);
        return true;
    }

    public bool TryOpenDialog(DialogProperties.ID id, TermRef message = default)
    {
        var found = Array.FindLast(_dialogProperties, properties => properties.Id == id);
        return found is not null && TryOpenPopUpDialog(found, message.Text);
    }

    /// <summary>
    /// Where the platform brings its own keyboard, that one asks, and nothing stands still meanwhile. The answer can stand in any
    /// text: it is shown as it was typed.
    /// </summary>
    public bool TryPopUpInput(DialogProperties properties, string prefilledText, Action<string, bool>? answered = null)
    {
        if (_isUp) return false;
        Action<string, bool>? heard = answered is null ? null : (text, isSure) => answered(Label.AsTyped(text), isSure);
        if (Session.IsReady && Session.Platform.ItHandlesTextInput)
        {
            if (heard is not null) InputEvent.Add(heard);
            AskPlatform(properties, properties.Title, prefilledText);
            return true;
        }
        Claim(properties, UIState.Typing);
        if (heard is not null) InputEvent.Add(heard);
        (properties.BigPanel ? _bigInputPanel : _smallInputPanel).Initialize(properties, prefilledText);
        return true;
    }

    void AskPlatform(DialogProperties properties, TermRef description, string text) =>
        TextInputRequest.SingleLine(description.Text, (uint)Math.Max(0, properties.CharacterLimit), text, request =>
        {
            // Its keyboard can't show a fault: it asks again and says so.
            if (request.Succes && properties.FindFault(request.Text) is { IsEmpty: false } fault)
                AskPlatform(properties, fault, request.Text);
            else TakeInputListeners().Raise(request.Text, request.Succes);
        });

    public void AnswerDialog(bool feedback)
    {
        var listeners = DialogFeedbackEvent;
        Close(() => listeners.Raise(feedback));
    }

    public void AnswerInput(string input, bool dialogFeedback)
    {
        var listeners = InputEvent;
        Close(() => listeners.Raise(input, dialogFeedback));
    }

    /// <summary>Without an answer.</summary>
    public void ClosePopUp()
    {
        if (_isUp) Close(null);
        else Log.Warning("Bad code!", this);
    }

    /// <summary>What it says is over: it goes without an answer, if it is up.</summary>
    public void TakeBack(DialogProperties properties)
    {
        if (AwaitsDecision && _generalDialogPanel.Properties == properties) Close(null);
    }

    /// <summary>For notices, one after the other; each waits there only once.</summary>
    public void QueuePopUp(DialogProperties properties, string? message = null)
    {
        if (!_queuedPopUps.Exists(queued => queued.Properties == properties)) _queuedPopUps.Add((properties, message));
    }

    /// <summary>The next one opens at once or, while something is up, as soon as that is answered.</summary>
    public void ShowQueuedPopUps()
    {
        if (_queuedPopUps is [var next, ..] && TryOpenPopUpDialog(next.Properties, next.Message)) _queuedPopUps.RemoveAt(0);
    }

    protected override void OnCreated()
    {
        if (Current.Value.Exists()) SceneObject.Destroy();
        else Current.Value = this;
    }

    void Claim(DialogProperties properties, UIState state)
    {
        _isUp = true;
        UIManager.AddFlagsProvider(this);
        _pause = properties.PauseGame ? state : null;
        if (_pause is not null) GameManager.UIManager?.PauseGame(state);
    }

    void Close(Action? tell)
    {
        if (!_isUp) return;
        // Before the selection returns to a text field, which then says that the player types.
        if (_pause is not null) GameManager.UIManager?.UnpauseGame(_pause);
        _generalDialogPanel.Hide();
        _bigInputPanel.Hide();
        _smallInputPanel.Hide();
        _isUp = false;
        UIManager.RemoveFlagsProvider(this);
        var closed = OnPopUpClosed;
        OnPopUpClosed = null;
        DialogFeedbackEvent = new();
        TakeInputListeners();
        // Only now: who hears the answer may ask the next question at once.
        tell?.Invoke();
        closed?.Invoke();
        ShowQueuedPopUps();
    }

    Signal<string, bool> TakeInputListeners()
    {
        var listeners = InputEvent;
        InputEvent = new();
        return listeners;
    }
}

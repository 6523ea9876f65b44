namespace WrackleGame;

/// <summary>The calls on the air, as a row of cards of which the player picks one.</summary>
public sealed class RadioMessagePanel : Panel
{
    [Authored] RadioMessagePanelOption[] _options = [];
    [Authored] Button _buttonLeft = null!, _buttonRight = null!, _closeButton = null!;

    int _firstOptionIndex;

    static IReadOnlyList<RadioMessage> Messages => GameManager.RadioMessagesManager.ReturnPendingRadioMessages();

    public override void Initialize()
    {
        _buttonLeft.Clicked.Add(() => SetFirstOptionIndex(_firstOptionIndex - 1));
        _buttonRight.Clicked.Add(() => SetFirstOptionIndex(_firstOptionIndex + 1));
        _closeButton.Clicked.Add(ClickClose);
    }

    protected override void OnEnabled() =>
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);

    protected override void OnDisabled() =>
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);

    /// <summary>Moves the selection along the messages; the row follows.</summary>
    public void SelectNeighbour(RadioMessage message, int step) => SelectOption(Messages.ToList().IndexOf(message) + step);

    protected override void OnOpened(IPanelContext? context)
    {
        var announced = Messages.ToList().FindIndex(message => message.IsDialogueOption);
        SetFirstOptionIndex(Math.Max(0, announced));
        // The cards are shown only when the container has opened too.
        if (WrackleInputManager.IsJoystick) FinalUpdate.RegisterOneShot(() => SelectOption(announced));
    }

    protected override void OnClose()
    {
        foreach (var message in Messages) message.OnPanelClosed();
    }

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        if (WrackleInputManager.IsJoystick) SelectOption(_firstOptionIndex);
    }

    void SelectOption(int index)
    {
        if (Messages.Count == 0) return;
        index = Math.Clamp(index, 0, Messages.Count - 1);
        SetFirstOptionIndex(Math.Clamp(_firstOptionIndex, index - _options.Length + 1, index));
        _options[index - _firstOptionIndex].Select();
    }

    void SetFirstOptionIndex(int index)
    {
        var messages = Messages;
        var last = Math.Max(0, messages.Count - _options.Length);
        _firstOptionIndex = Math.Clamp(index, 0, last);
        foreach (var (slot, option) in _options.Index())
        {
            var message = messages.ElementAtOrDefault(_firstOptionIndex + slot);
            option.SceneObject.SetActive(message is not null);
            if (message is not null) option.Initialize(message);
        }
        _buttonLeft.SceneObject.SetActive(_firstOptionIndex > 0);
        _buttonRight.SceneObject.SetActive(_firstOptionIndex < last);
    }
}

namespace WrackleGame;

/// <summary>The card of one call.</summary>
public sealed class RadioMessagePanelOption : UiElement, IMoveHandler
{
    [Authored] Label _titleField = null!, _descriptionField = null!, _senderLabel = null!;
    [Authored] Button _button = null!;
    [Authored] Image _illustrationImage = null!, _senderIcon = null!, _senderFace = null!;
    [Authored] SceneObject _newMark = null!, _announcedMark = null!;

    public RadioMessage? RadioMessage { get; private set; }

    protected override void OnCreated() => _button.Clicked.Add(OnClick);

    public void Initialize(RadioMessage message)
    {
        RadioMessage = message;
        message.OnOption();
        var call = message.Properties;
        (_titleField.Term, _descriptionField.Term, _senderLabel.Text) = (call.Title, call.Description, call.GetSenderName());
        (_illustrationImage.Sprite, _senderIcon.Sprite) = (call.Illustration, call.GetSenderIcon());
        _senderFace.SceneObject.SetActive(message.IsSenderAway);
        _senderFace.Texture = PortraitGenerator.ReturnPortraitTexture(message.Sender);
        _newMark.SetActive(message.IsNew);
        _announcedMark.SetActive(message.IsDialogueOption);
    }

    public void Select() => _button.Select();

    public void OnMove(MoveEvent e)
    {
        var step = e.Direction switch { MoveDirection.Left => -1, MoveDirection.Right => 1, _ => 0 };
        if (step != 0) GetInParents<RadioMessagePanel>().OrNull()?.SelectNeighbour(RadioMessage!, step);
    }

    // Closed first: the caller's talk can't open beside a window that wants the screen alone.
    void OnClick()
    {
        GameManager.UIManager?.ClosePanel(PanelID.RadioMessagePanel);
        // Time runs on behind the cards, and the caller may have come aboard.
        if (!RadioMessage!.Properties.IsOutdated) RadioMessageEvent.DispatchReceived(RadioMessage);
    }
}

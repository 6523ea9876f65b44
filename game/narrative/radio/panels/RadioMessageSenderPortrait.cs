namespace WrackleGame;

/// <summary>
/// The face of the caller whom the town is looking for, among those of the crew. An errand from one of them shows its own
/// picture.
/// </summary>
public sealed class RadioMessageSenderPortrait : UiElement
{
    [Authored] OutlinedImage _senderImage = null!;
    [Authored] Label _nameLabel = null!;
    [Authored] Color _selectedColor = Color.White;

    public RadioMessage? Message { get; private set; }

    public void Initialize(RadioMessage? message)
    {
        Message = message;
        if (message is null) return;
        var errand = message.IsSenderAway ? null : message.Quest?.Properties;
        _nameLabel.Text = errand?.QuestTitle.Text ?? message.Sender.Name;
        if (errand is null) _senderImage.Initialize(PortraitGenerator.ReturnPortraitTexture(message.Sender));
        else _senderImage.Initialize(message.Properties.Illustration);
    }

    public void Select() => _senderImage.OverrideOutlineColor(_selectedColor);

    public void Deselect() => _senderImage.RestoreOutlineColor();
}

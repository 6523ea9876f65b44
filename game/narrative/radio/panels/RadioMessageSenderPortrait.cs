namespace WrackleGame;

/// <summary>The face of the caller whom the town is looking for, among those of the crew.</summary>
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
        // A word a line: the column is narrow.
        _nameLabel.Text = message.Sender.Name.Replace(' ', '\n');
        _senderImage.Initialize(PortraitGenerator.ReturnPortraitTexture(message.Sender));
    }

    public void Select() => _senderImage.OverrideOutlineColor(_selectedColor);

    public void Deselect() => _senderImage.RestoreOutlineColor();
}

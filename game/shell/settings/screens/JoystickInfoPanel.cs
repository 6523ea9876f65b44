namespace WrackleGame;

/// <summary>What the game knows of the player's gamepad: for him who asks why it doesn't do what it should.</summary>
public sealed class JoystickInfoPanel : SettingsPanel
{
    [Authored] Label _nameField = null!;
    [Authored] Label _guidField = null!;
    [Authored] Label _templateField = null!;
    [Authored] Label _identifierField = null!;

    public override void Load(Settings settings) { }

    protected override void Reset() { }

    protected override void OnEnabled()
    {
        if (Devices.Gamepads.FirstOrDefault() is not { } pad) return;
        _nameField.Text = pad.Name;
        _guidField.Text = pad.Guid;
        _templateField.Text = pad.Kind.Length > 0 ? pad.Kind : "None";
        _identifierField.Text = pad.Id.ToString();
    }
}

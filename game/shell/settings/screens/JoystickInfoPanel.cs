namespace WrackleGame;

/// <summary>What the game knows of the player's gamepad: for him who asks why it doesn't do what it should.</summary>
public sealed class JoystickInfoPanel : SettingsPanel
{
    [Authored] SceneObject _none = null!;
    [Authored] SceneObject _facts = null!;
    [Authored] Label _nameField = null!;
    [Authored] Label _guidField = null!;
    [Authored] Label _templateField = null!;
    [Authored] Label _identifierField = null!;

    Gamepad? _shown;

    public override void Load(Settings settings) { }

    protected override void Reset() { }

    // Gamepads come and go while the page is open.
    protected override void OnFrame()
    {
        var pad = Devices.Gamepads.FirstOrDefault();
        if (pad == _shown) return;
        _shown = pad;
        _none.SetActive(pad is null);
        _facts.SetActive(pad is not null);
        if (pad is null) return;
        _nameField.Text = pad.Name;
        _guidField.Text = pad.Guid;
        _templateField.Text = pad.Model.ToString();
        _identifierField.Text = pad.Id.ToString();
    }
}

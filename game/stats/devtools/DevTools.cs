namespace WrackleGame;

/// <summary>
/// The hidden developer panel. Typing the settings' code unlocks it for this game; then its key shows and hides it.
/// </summary>
public sealed class DevTools : Component, IUIFlagsProvider
{
    static readonly PerScene<bool> IsUnlocked = new(() => false);

    [Authored] SceneObject _panel = null!;
    [Authored] Button _closeButton = null!;
    [Authored] Key _shortcut = Key.Grave;

    string _typed = "";

    public static bool Unlocked { get => IsUnlocked.Value; set => IsUnlocked.Value = value; }

    public PanelContainerFlags Flags => PanelContainerFlags.BlockDPadInput;

    public bool BlockCancel => false;

    protected override void OnCreated() => _closeButton.Clicked.Add(ToggleActive);

    protected override void OnFrame()
    {
        // Keys, not typed text: the system sends text only while a field is being edited.
        for (var i = 0; i < Devices.Events.Count; i++)
        {
            if (Devices.Events[i] is not KeyEvent { IsDown: true, IsRepeat: false } press) continue;
            if (Unlocked && press.Key == _shortcut) ToggleActive();
            UpdateCheatCode(Keyboard.NameOf(press.Key));
        }
    }

    public void ToggleActive()
    {
        // Hidden with the whole interface for a film, it comes back with that.
        var wasHidden = GameManager.UIManager is { IsUIEnabled: false };
        if (wasHidden) GameManager.UIManager!.EnableUI();
        _panel.SetActive(wasHidden || !_panel.ActiveSelf);
        if (_panel.ActiveSelf) UIEvent.Dispatch(UIEvent.Type.CheatTools);
    }

    void UpdateCheatCode(string letter)
    {
        var code = GameSettings.Installed?.UISettings.DevToolsCode ?? "";
        _typed += letter;
        if (!code.StartsWith(_typed, StringComparison.OrdinalIgnoreCase)) _typed = "";
        else if (_typed.Length == code.Length)
        {
            _typed = "";
            Log.Info("Cheat code match: ");
            Unlocked = true;
        }
    }
}

namespace WrackleGame;

/// <summary>
/// The hidden developer panel. Typing the settings' code unlocks it for this game; then its key shows and hides it.
/// </summary>
// Early: the letters of the code are also shortcuts.
[Order(-890)]
public sealed class DevTools : Component, IUIFlagsProvider
{
    static readonly PerScene<bool> IsUnlocked = new(() => false);

    /// <summary>Seconds. Letters that follow each other more quickly are one word.</summary>
    const float TypingPause = 1;

    [Authored] SceneObject _panel = null!;
    [Authored] Button _closeButton = null!;
    [Authored] Key _shortcut = Key.Grave;

    string _typed = "";
    float _typedAt = float.NegativeInfinity;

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
            if (UpdateCheatCode(Keyboard.NameOf(press.Key))) InputPlayer.First.Forget(press.Key);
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

    /// <summary>True for what goes on with the code, but for its first letter.</summary>
    bool UpdateCheatCode(string letter)
    {
        var code = GameSettings.Installed?.UISettings.DevToolsCode ?? "";
        var isWord = _typed.Length > 0 && Clock.RealNow - _typedAt < TypingPause;
        (_typed, _typedAt) = (_typed + letter, Clock.RealNow);
        var isComplete = code.Length > 0 && _typed.Equals(code, StringComparison.OrdinalIgnoreCase);
        var isCode = code.StartsWith(_typed, StringComparison.OrdinalIgnoreCase);
        if (isComplete || !isCode) _typed = "";
        if (isComplete)
        {
            Log.Info("Cheat code match: ");
            Unlocked = true;
        }
        return isCode && isWord;
    }
}

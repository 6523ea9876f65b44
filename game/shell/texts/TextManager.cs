namespace WrackleGame;

/// <summary>Fills in what texts say about the running game, as in "Day {CURRENTDAY}".</summary>
public sealed partial class TextManager : Component, ITextParameters
{
    const string Hotkey = "%HOTKEY%";

    protected override void OnCreated() => Texts.AddProvider(this);

    protected override void OnDestroyed() => Texts.RemoveProvider(this);

    public string? GetParameterValue(string name) => name switch
    {
        "COMMUNITYNAME" => Community.PlayerCommunity?.Name,
        "CURRENTDAY" => GameManager.TimeManager?.Days.Count.ToString(),
        _ => null,
    };

    /// <summary>The key of an input action, as in "[B]"; nothing when it has none or the player holds a gamepad.</summary>
    public static string ReplaceHotkey(string text, int actionId) =>
        WrackleInputManager.TryActiveControllerActionKeyCode(actionId, out var key)
        ? text.Replace(Hotkey, $"[{Keyboard.NameOf(key)}]", StringComparison.OrdinalIgnoreCase)
        : ReplaceVariablesWithEmptyString(text);

    /// <summary>For texts that stand where no key is offered.</summary>
    public static string ReplaceVariablesWithEmptyString(string text) =>
        text.Replace(Hotkey, "", StringComparison.OrdinalIgnoreCase);
}

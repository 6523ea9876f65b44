namespace WrackleGame;

[Flags]
public enum ModifierKeyFlags { None = 0, Control = 1, Command = 2, Alt = 4, Shift = 8 }

/// <summary>The words for the keys that are held together with another.</summary>
public sealed class ModifierKeys
{
    const int MostWords = 3;

    [Authored] string _control = "Control", _command = "Command", _alt = "Alt", _shift = "Shift";
    [Authored] string _separator = " + ";

    /// <summary>As in "Control + Shift + D".</summary>
    public string Describe(ModifierKeyFlags held, string keyName)
    {
        string[] words = [_control, _command, _alt, _shift];
        return string.Join(_separator, words.Where((_, bit) => ((int)held & 1 << bit) != 0).Take(MostWords).Append(keyName));
    }
}

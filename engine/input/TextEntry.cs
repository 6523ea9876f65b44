namespace Keel;

/// <summary>Text comes only while somebody wants it: the window then opens the system's input method beside the area.</summary>
public static class TextEntry
{
    static readonly PerProcess<Rect?> Wanted = new(() => null);

    /// <summary>Where the cursor stands, in screen pixels; none while nobody types.</summary>
    public static Rect? Area => Wanted.Value;

    /// <summary>The system shows keys of its own when a finger wants to write. Few desktops do.</summary>
    public static readonly PerProcess<bool> HasScreenKeyboard = new(() => true);

    public static void Start(Rect area) => Wanted.Value = area;

    public static void Stop() => Wanted.Value = null;
}

/// <summary>The system's clipboard; without a window one of our own.</summary>
public static class Clipboard
{
    sealed class Own
    {
        public string Text = "";
    }

    static readonly PerProcess<Own> Kept = new(() => new());

    public static readonly PerProcess<Func<string>?> Read = new(() => null);
    public static readonly PerProcess<Action<string>?> Write = new(() => null);

    public static string Text
    {
        get => Read.Value?.Invoke() ?? Kept.Value.Text;
        set
        {
            Kept.Value.Text = value;
            Write.Value?.Invoke(value);
        }
    }
}

namespace Keel;

/// <summary>How a text looks, by name: title, body, value. Sizes are the font's size in units.</summary>
public sealed class TextStyle : Asset
{
    [Authored] FontKind _font;
    [Authored] float _size = 15;
    [Authored] Ink? _color, _border;
    [Authored] float _borderWidth, _lineHeight = 1;
    [Authored] BoxStyle? _box;

    TextStyle() { }

    public TextStyle(string name, FontKind font, float size, Color color, Color? border = null, float borderWidth = 0)
    {
        (Name, _font, _size, _borderWidth) = (name, font, size, borderWidth);
        _color = new("", color);
        _border = border is { } around ? new Ink("", around) : null;
    }

    public static TextStyle Plain { get; } = new("plain", FontKind.Text, 15, Color.Black);

    public FontKind Font => _font;

    /// <summary>0 for a style within texts whose letters are as large as those around them.</summary>
    public float Size => _size;
    public Color Color => _color?.Color ?? Color.Black;

    /// <summary>Keeps letters readable on pictures.</summary>
    public Color Border => _border?.Color ?? Color.Clear;
    public float BorderWidth => _border is null ? 0 : _borderWidth;

    /// <summary>Times the font's own height of a line.</summary>
    public float LineHeight => _lineHeight;

    /// <summary>Lies behind the words that wear this style within a text, as a key's cap does.</summary>
    public BoxStyle? Box => _box;
}

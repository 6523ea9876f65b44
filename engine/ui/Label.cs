using System.Numerics;

namespace Keel;

public enum Overflow
{
    /// <summary>Goes on beyond the box.</summary>
    Visible,
    /// <summary>A single line ends with three dots.</summary>
    Dots,
}

/// <summary>A text. Its sizes are the same drawn and headless, at every scale.</summary>
public class Label : Graphic
{
    [Authored] TermRef _term;
    [Authored] string _text = "";
    [Authored] TextStyle? _style;
    [Authored] Align _align;
    [Authored] bool _wraps = true, _hasTags = true;
    [Authored] float _minSize;
    /// <summary>Asks for no more height than its smallest letters need, so that it grows late.</summary>
    [Authored] bool _shrinksFirst;
    [Authored] Overflow _overflow;

    readonly RichText _rich = new();
    readonly TextFlow _flow = new();
    bool _isRead;
    float _flowWidth = float.NaN, _shrink = 1;
    Rect _shrunkFor;
    int _visibleLetters = int.MaxValue;

    public string Text
    {
        get => _text;
        set
        {
            value ??= "";
            if (_text == value) return;
            _text = value;
            Renew();
        }
    }

    /// <summary>Shows this text in the player's language, and anew when that changes.</summary>
    public TermRef Term
    {
        get => _term;
        set
        {
            _term = value;
            Translate();
        }
    }

    /// <summary>Asked before a translation is shown; may change it.</summary>
    public Func<string, string>? Rewrite { get; set; }

    /// <summary>A translation has just been written into <see cref="Text"/>.</summary>
    public Signal Translated => field ??= new();

    public TextStyle Style { get => _style ?? TextStyle.Plain; set { if (_style != value) { _style = value; Renew(); } } }

    public Align Align { get => _align; set { if (_align != value) { _align = value; MarkDrawing(); } } }

    /// <summary>Breaks lines that are longer than the box is wide.</summary>
    public bool Wraps { get => _wraps; set { if (_wraps != value) { _wraps = value; Renew(); } } }

    /// <summary>Without tags a text stands as it is written: what players type.</summary>
    public bool HasTags { get => _hasTags; set { if (_hasTags != value) { _hasTags = value; Renew(); } } }

    /// <summary>Above zero the text shrinks, down to letters of this size, until it fits its box.</summary>
    public float MinSize { get => _minSize; set { if (_minSize != value) { _minSize = value; Renew(); } } }

    public Overflow Overflow { get => _overflow; set { if (_overflow != value) { _overflow = value; Renew(); } } }

    /// <summary>Only so many are drawn, each where it stands in the whole text.</summary>
    public int VisibleLetters
    {
        get => _visibleLetters;
        set { if (_visibleLetters != value) { _visibleLetters = value; MarkDrawing(); } }
    }

    /// <summary>The link that is drawn darker, as the pointer is on it.</summary>
    public string? DimmedLink { get; set { if (field != value) { field = value; MarkDrawing(); } } }

    public float PreferredWidth => RectTransform.AskedSize(0).Preferred;

    public float PreferredHeight => RectTransform.AskedSize(1).Preferred;

    /// <summary>Where the lines stand, as seen from the pivot. A text that doesn't fit reaches beyond its box.</summary>
    public Rect TextRect
    {
        get
        {
            var flow = Flow;
            var indent = (RectTransform.Size.X - flow.Size.X) * ((int)_align % 3 / 2f);
            return new(Corner(flow) + new Vector2(indent, -flow.Size.Y), flow.Size);
        }
    }

    /// <summary>Without tags, as it is read.</summary>
    public string PlainText
    {
        get
        {
            Read();
            return string.Concat(
                _rich.Letters.Where(letter => letter.Code > 0).Select(letter => char.ConvertFromUtf32(letter.Code)));
        }
    }

    /// <summary>With what stands in the link's tag; such a click is no click of the button around the text.</summary>
    public Signal<string> LinkClicked { get; } = new();

    protected internal override bool IsSolidAt(Vector2 local) => LinkClicked.Count > 0 && LinkAt(local) is not null;

    internal TextFlow Flow { get { FlowInto(RectTransform.Size); return _flow; } }

    /// <summary>For texts that hold what a player typed: his tags are only letters.</summary>
    public static string AsTyped(string text) =>
        text.Replace($"{RichText.Joiner}", "").Replace("<", $"<{RichText.Joiner}");

    /// <summary>Fills the term's parameters in anew.</summary>
    public void Translate()
    {
        if (_term.IsEmpty) return;
        var translation = Texts.Get(_term.Term!, SceneObject);
        Text = Rewrite?.Invoke(translation) ?? translation;
        Translated.Raise();
    }

    protected internal override void OnEnabled()
    {
        base.OnEnabled();
        Texts.LanguageChanged.Value.Add(Translate);
        Translate();
    }

    protected internal override void OnDisabled()
    {
        Texts.LanguageChanged.Value.Remove(Translate);
        base.OnDisabled();
    }

    float LeastShrink => MathF.Min(1, _minSize / Style.Size);

    /// <summary>The upper left corner of a line of <see cref="Flow"/>, as seen from the pivot.</summary>
    internal Vector2 StartOf(TextLine line) => Corner(Flow) + new Vector2(Indent(line), -line.Top);

    /// <summary>Also when a style, a colour or the language changed.</summary>
    public void Renew()
    {
        _isRead = false;
        _flowWidth = float.NaN;
        MarkLayout();
        MarkDrawing();
    }

    /// <summary>The link under a point, as seen from the pivot.</summary>
    public string? LinkAt(Vector2 local) => LinkAreas().FirstOrDefault(part => part.Area.Contains(local)).Link;

    /// <summary>Where the links lie, as seen from the pivot. One that runs over two lines has two parts.</summary>
    public IEnumerable<(string Link, Rect Area)> LinkAreas()
    {
        var flow = Flow;
        var corner = Corner(flow);
        foreach (var line in flow.Lines)
        {
            var start = corner + new Vector2(Indent(line), -line.Top - line.Height);
            for (var i = line.Start; i < line.End; i++)
            {
                if (LinkOf(i) is not { } link) continue;
                var left = flow.Letters[i].At.X;
                while (i + 1 < line.End && LinkOf(i + 1) == link) i++;
                var right = flow.Letters[i].At.X + flow.Letters[i].Advance;
                yield return (link, new(start.X + left, start.Y, right - left, line.Height));
            }
        }

        string? LinkOf(int letter) => _rich.Runs[flow.Letters[letter].Run].Link;
    }

    protected internal override LayoutSizes Measure(int axis)
    {
        Read();
        if (axis == 0)
        {
            Place(float.PositiveInfinity);
            return new(_wraps || _minSize > 0 || _overflow == Overflow.Dots ? 0 : _flow.Size.X, _flow.Size.X);
        }
        Place(_wraps ? RectTransform.Size.X : float.PositiveInfinity, _shrinksFirst ? LeastShrink : 1);
        _shrunkFor = default;
        return new(_minSize > 0 ? 0 : _flow.Size.Y, _flow.Size.Y);
    }

    protected internal override void OnSizeChanged() => MarkDrawing();

    protected internal override void Paint(Painter painter)
    {
        if (_text.Length == 0) return;
        var flow = Flow;
        var corner = Corner(flow);
        PaintBoxes(painter, flow, corner);
        var style = Style;
        if (style.BorderWidth > 0) PaintLetters(painter, flow, corner, style.Border, style.BorderWidth);
        PaintLetters(painter, flow, corner, null, 0);
    }

    /// <summary>Behind the words whose style has a box, from under their base line to over their capitals.</summary>
    void PaintBoxes(Painter painter, TextFlow flow, Vector2 corner)
    {
        foreach (var line in flow.Lines)
            for (var i = line.Start; i < line.End && i < _visibleLetters; i++)
            {
                if (BoxOf(i) is not { } box) continue;
                var first = flow.Letters[i];
                while (i + 1 < line.End && BoxOf(i + 1) == box) i++;
                var at = corner + first.At + new Vector2(Indent(line), -0.24f * first.Size);
                var width = flow.Letters[i].At.X + flow.Letters[i].Advance - first.At.X;
                painter.Box(new(at.X, at.Y, width, 1.18f * first.Size), box.For(Look.Normal).Box, Painted);
            }

        BoxStyle? BoxOf(int letter) => _rich.Runs[flow.Letters[letter].Run].Box;
    }

    void PaintLetters(Painter painter, TextFlow flow, Vector2 corner, Color? only, float stroke)
    {
        foreach (var line in flow.Lines)
        {
            var start = corner + new Vector2(Indent(line), 0);
            for (var i = line.Start; i < line.End && i < _visibleLetters; i++)
            {
                var letter = flow.Letters[i];
                var run = _rich.Runs[letter.Run];
                // Its box is there to be read on.
                if (only is not null && run.Box is not null) continue;
                var at = start + letter.At;
                var color = (only ?? run.Color) * Painted;
                if (run.Link is not null && run.Link == DimmedLink) color *= Dimming;
                if (letter.Face is { } face) painter.Glyph(at, letter.Size, face, letter.Glyph, color, stroke);
                if (only is not null) continue;
                if (run.Sprite is { } sprite) PaintSprite(painter, at, letter, sprite);
                if (run.Link is not null)
                    painter.Box(new(at.X, at.Y - letter.Size * 0.18f, letter.Advance, letter.Size * 0.07f), Underline, color);
            }
        }
    }

    static readonly BoxLook Underline = new();
    static readonly Color Dimming = new(0.75f, 0.75f, 0.75f, 0.75f);

    void PaintSprite(Painter painter, Vector2 at, PlacedLetter letter, Sprite sprite)
    {
        var size = new Vector2(letter.Advance, TextFlow.SpriteHeight * letter.Size);
        // Centred on the height of a capital letter.
        var low = Fonts.Main(_rich.Runs[letter.Run].Font).CapHeight * letter.Size / 2 - size.Y / 2;
        painter.Texture(new(at.X, at.Y + low, size.X, size.Y), sprite.Texture, sprite.Part, Painted);
    }

    /// <summary>The upper left corner of the text's block.</summary>
    Vector2 Corner(TextFlow flow)
    {
        var rect = RectTransform.Rect;
        return new(rect.X, rect.Max.Y - (rect.Height - flow.Size.Y) * ((int)_align / 3 / 2f));
    }

    float Indent(TextLine line) => (RectTransform.Size.X - line.Width) * ((int)_align % 3 / 2f);

    void Read()
    {
        if (_isRead) return;
        _rich.Read(_text, Style, _hasTags);
        _isRead = true;
    }

    void Place(float width, float shrink = 1)
    {
        // What fits in a line of any length fits the same in one that is long enough.
        if (shrink == _shrink && (width == _flowWidth || float.IsInfinity(_flowWidth) && _flow.Size.X <= width)) return;
        _flow.Place(_rich, width, shrink);
        (_flowWidth, _shrink) = (width, shrink);
    }

    void FlowInto(Vector2 size)
    {
        Read();
        var width = _wraps ? size.X : float.PositiveInfinity;
        if (_minSize > 0) Place(width, FindShrink(width, size));
        else Place(width);
        if (_overflow == Overflow.Dots) CutOff(size.X);
    }

    /// <summary>The largest letters that fit, in steps that no eye sees.</summary>
    float FindShrink(float width, Vector2 size)
    {
        if (_shrink < 1 && _flowWidth == width && _shrunkFor == new Rect(Vector2.Zero, size)) return _shrink;
        _shrunkFor = new(Vector2.Zero, size);
        float low = LeastShrink, high = 1;
        Place(width);
        if (Fits(size)) return 1;
        while (high - low > 0.01f)
        {
            var middle = (low + high) / 2;
            Place(width, middle);
            if (Fits(size)) low = middle;
            else high = middle;
        }
        return low;
    }

    bool Fits(Vector2 size) => _flow.Size.X <= size.X + 0.01f && _flow.Size.Y <= size.Y + 0.01f;

    void CutOff(float width)
    {
        if (_flow.Size.X <= width + 0.01f || _flow.Lines.Count != 1) return;
        var run = _rich.Runs[_rich.Letters[0].Run];
        var room = width - Fonts.For(run.Font, '…').AdvanceOf('…') * run.Size * _shrink;
        var kept = _flow.Letters.FindIndex(letter => letter.At.X + letter.Advance > room);
        _rich.Letters.RemoveRange(kept, _rich.Letters.Count - kept);
        _rich.Letters.Add(new('…', 0, _text.Length));
        _flow.Place(_rich, float.PositiveInfinity, _shrink);
        // The shortened text is good for this width only.
        _isRead = false;
        _flowWidth = float.NaN;
    }
}

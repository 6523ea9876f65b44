using SkiaSharp;

namespace Keel;

/// <summary>One font file. Measures are in letter heights: times the font's size they are units or pixels.</summary>
public sealed class FontFace
{
    const int PageSize = 256;
    const int NarrowSpace = 0x202F;

    readonly record struct Letter(ushort Glyph, float Advance);

    readonly Letter[]?[] _pages = new Letter[0x110000 / PageSize][];
    readonly SKFont _font;

    public FontFace(string file)
    {
        Typeface = SKTypeface.FromFile(file) ?? throw new FileNotFoundException($"'{file}' is no font", file);
        // Measured large and unhinted, so that a text is as wide at every size and on every machine.
        _font = new(Typeface, 1024) { Hinting = SKFontHinting.None, LinearMetrics = true, Subpixel = true };
        var metrics = _font.Metrics;
        (Ascent, Descent) = (-metrics.Ascent / 1024, metrics.Descent / 1024);
        CapHeight = metrics.CapHeight / 1024;
    }

    /// <summary>For whoever paints the letters.</summary>
    public SKTypeface Typeface { get; }

    /// <summary>From the base line to the top of the line.</summary>
    public float Ascent { get; }

    /// <summary>From the base line to the bottom of the line.</summary>
    public float Descent { get; }

    public float CapHeight { get; }

    public bool Has(int letter) => Find(letter).Glyph != 0;

    public ushort GlyphOf(int letter) => Find(letter).Glyph;

    public float AdvanceOf(int letter) => Find(letter).Advance;

    Letter Find(int letter) => (_pages[letter / PageSize] ??= Measure(letter / PageSize))[letter % PageSize];

    Letter[] Measure(int page)
    {
        var codes = new int[PageSize];
        for (var i = 0; i < PageSize; i++) codes[i] = page * PageSize + i;
        var glyphs = new ushort[PageSize];
        _font.GetGlyphs(codes, glyphs);
        var widths = _font.GetGlyphWidths(glyphs);
        var letters = new Letter[PageSize];
        for (var i = 0; i < PageSize; i++) letters[i] = new(glyphs[i], widths[i] / 1024);
        // Times of day hold one, but few fonts do.
        if (page == NarrowSpace / PageSize && glyphs[NarrowSpace % PageSize] == 0)
            letters[NarrowSpace % PageSize] = Find(' ') with { Advance = Find(' ').Advance * 0.7f };
        return letters;
    }
}

using System.Runtime.InteropServices;
using Silk.NET.OpenGL;

namespace WrackleDesktop;

/// <summary>Quads that go out in one draw, or another canvas that comes in between.</summary>
readonly record struct CanvasRun(int First, int Count, Texture? Texture, Canvas? Inner);

/// <summary>The graphics card's copy of what a canvas shows, made anew only when that has changed.</summary>
sealed class StoredCanvas : IDisposable
{
    /// <summary>A quad with its texture or look, or the place of another canvas.</summary>
    readonly record struct Drawn(CanvasQuad Quad, object? Source)
    {
        public bool LooksLike(in Drawn other) => ReferenceEquals(Source, other.Source)
            && MemoryMarshal.AsBytes([Quad]).SequenceEqual(MemoryMarshal.AsBytes([other.Quad]));
    }

    // Letters of a canvas in the world are scaled from this size.
    const float WorldLetterSize = 48;

    readonly GL _gl;
    readonly uint _layout, _buffer;
    readonly List<CanvasQuad> _quads = [];
    List<Drawn> _drawn = [], _drawnBefore = [];
    int _version = -1, _generation, _textureVersions;

    public StoredCanvas(GL gl)
    {
        _gl = gl;
        _layout = gl.GenVertexArray();
        _buffer = gl.GenBuffer();
    }

    public List<CanvasRun> Runs { get; } = [];

    /// <summary>What it covers, in the list's own space.</summary>
    public Rect Area { get; private set; }

    /// <summary>The frame in which it was last shown.</summary>
    public int ShownIn { get; set; }

    /// <summary>Brings it up to date, and tells the layer in which it is kept where it looks different now.</summary>
    public void Refresh(DrawList list, GlyphAtlas atlas, bool isOnScreen, CanvasLayer? layer = null)
    {
        // Twice at most: letters that don't fit into an empty atlas never will.
        for (var tries = 0; tries < 2 && (_version != list.Version || _generation != atlas.Generation); tries++)
        {
            if (_generation != atlas.Generation) layer?.Invalidate(Area);
            (_version, _generation) = (list.Version, atlas.Generation);
            // Filling the atlas to the brim empties it: then all letters must be found again.
            Build(list, atlas, isOnScreen);
            if (layer is not null) InvalidateDifferences(layer);
        }
        if (HaveTexturesChanged()) layer?.Invalidate(Area);
    }

    public void MarkIn(CanvasLayer layer)
    {
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_quads)) layer.Mark(AreaOf(quad));
    }

    void InvalidateDifferences(CanvasLayer layer)
    {
        ReadOnlySpan<Drawn> now = CollectionsMarshal.AsSpan(_drawn), before = CollectionsMarshal.AsSpan(_drawnBefore);
        // From the end too, since a number that gains a digit moves all later quads in the list but not on the screen.
        while (now.Length > 0 && before.Length > 0 && now[^1].LooksLike(before[^1]))
        {
            now = now[..^1];
            before = before[..^1];
        }
        for (var i = 0; i < Math.Max(now.Length, before.Length); i++)
        {
            if (i < now.Length && i < before.Length && now[i].LooksLike(before[i])) continue;
            if (i < now.Length) layer.Invalidate(AreaOf(now[i].Quad));
            if (i < before.Length) layer.Invalidate(AreaOf(before[i].Quad));
        }
    }

    bool HaveTexturesChanged()
    {
        var (versions, isLive) = (0, false);
        foreach (var run in Runs)
        {
            versions += run.Texture?.Version ?? 0;
            // A camera may paint it at any time.
            isLive |= run.Texture is RenderTexture { IsStill: false };
        }
        if (versions == _textureVersions) return isLive;
        _textureVersions = versions;
        return true;
    }

    static Rect AreaOf(in CanvasQuad quad)
    {
        var corner = quad.Origin + quad.Across + quad.Up;
        var (min, max) = (Vector2.Min(quad.Origin, corner), Vector2.Max(quad.Origin, corner));
        (min, max) = (Vector2.Min(min, quad.Origin + quad.Across), Vector2.Max(max, quad.Origin + quad.Across));
        (min, max) = (Vector2.Min(min, quad.Origin + quad.Up), Vector2.Max(max, quad.Origin + quad.Up));
        var area = new Rect(min, max - min);
        return quad.Kind == (float)DrawKind.Box ? area.Grow(quad.Source.Z * quad.Source.W) : area;
    }

    public void Draw(CanvasRun run)
    {
        _gl.BindVertexArray(_layout);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        // Without base instances the layout itself must start at the run.
        CanvasQuad.DescribeTo(_gl, run.First);
        _gl.DrawArraysInstanced(PrimitiveType.TriangleStrip, 0, 4, (uint)run.Count);
    }

    void Build(DrawList list, GlyphAtlas atlas, bool isOnScreen)
    {
        _quads.Clear();
        Runs.Clear();
        (_drawn, _drawnBefore) = (_drawnBefore, _drawn);
        _drawn.Clear();
        Texture? texture = null;
        var first = 0;
        foreach (ref readonly var quad in list.Quads)
        {
            var isOtherTexture = quad.Kind == DrawKind.Texture && texture is not null && !ReferenceEquals(texture, quad.Source);
            if (quad.Kind == DrawKind.List || isOtherTexture)
            {
                CloseRun();
                texture = null;
            }
            if (quad.Kind == DrawKind.List) Runs.Add(new(0, 0, null, (Canvas)quad.Source));
            else
            {
                if (quad.Kind == DrawKind.Texture) texture = (Texture)quad.Source;
                _quads.Add(Describe(quad, list.Clips[quad.Clip], atlas, isOnScreen));
            }
            _drawn.Add(quad.Kind == DrawKind.List ? new(default, quad.Source) : new(_quads[^1], quad.Source));
        }
        CloseRun();
        var (lowest, highest) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
        foreach (ref readonly var quad in CollectionsMarshal.AsSpan(_quads))
        {
            var covered = AreaOf(quad);
            (lowest, highest) = (Vector2.Min(lowest, covered.Min), Vector2.Max(highest, covered.Max));
        }
        Area = _quads.Count == 0 ? default : new(lowest, highest - lowest);
        _gl.BindBuffer(BufferTargetARB.ArrayBuffer, _buffer);
        _gl.BufferData<CanvasQuad>(BufferTargetARB.ArrayBuffer, CollectionsMarshal.AsSpan(_quads), BufferUsageARB.DynamicDraw);

        void CloseRun()
        {
            if (_quads.Count > first) Runs.Add(new(first, _quads.Count - first, texture, null));
            first = _quads.Count;
        }
    }

    static CanvasQuad Describe(in DrawQuad quad, DrawClip clip, GlyphAtlas atlas, bool isOnScreen)
    {
        var made = new CanvasQuad
        {
            Origin = quad.Origin, Across = quad.Across, Up = quad.Up, Tint = quad.Tint,
            Clip = new(clip.Area.Min, clip.Area.Width, clip.Area.Height), ClipRadius = clip.Radius,
            Kind = (float)quad.Kind, Shadow = new(0, 0, 0, quad.Sweep),
        };
        if (quad.Kind == DrawKind.Box) SetBox(ref made, quad, (BoxLook)quad.Source);
        else if (quad.Kind == DrawKind.Glyph) SetGlyph(ref made, quad, atlas, isOnScreen);
        else
        {
            var size = new Vector2(((Texture)quad.Source).Width, ((Texture)quad.Source).Height);
            made.Source = new(quad.Part.Min / size, quad.Part.Width / size.X, quad.Part.Height / size.Y);
            made.Shape = new(quad.Stroke, 0, 0, 0);
        }
        return made;
    }

    static void SetBox(ref CanvasQuad made, in DrawQuad quad, BoxLook look)
    {
        var pixelsPerUnit = quad.Part.Width > 0 ? quad.Across.Length() / quad.Part.Width : 1;
        var shadow = look.Shadow > 0 ? look.ShadowSoftness + look.ShadowDrop : 0;
        var margin = Math.Max(look.OutlineWidth / 2 + look.Wave + 1 / pixelsPerUnit, shadow);
        made.Source = new(quad.Part.Size, margin, pixelsPerUnit);
        made.Shape = new(look.Radius, look.OutlineWidth, look.Wave, (float)look.Grain);
        made.Shadow = new(look.Shadow, look.ShadowDrop, look.ShadowSoftness, quad.Sweep);
        (made.Fill, made.Outline) = (look.Fill.Pack(), look.Outline.Pack());
    }

    static void SetGlyph(ref CanvasQuad made, in DrawQuad quad, GlyphAtlas atlas, bool isOnScreen)
    {
        var face = (FontFace)quad.Source;
        var size = quad.Up.Length();
        var isUpright = isOnScreen && MathF.Abs(quad.Up.X) < 0.01f;
        var drawnSize = isUpright ? size : WorldLetterSize;
        var image = atlas.Get(face, quad.Glyph, drawnSize, quad.Stroke * drawnSize, isUpright ? quad.Origin.X : 0);
        made.Source = new Vector4(image.Place.Min, image.Place.Width, image.Place.Height) / GlyphAtlas.Side;
        if (isUpright)
        {
            // On whole pixels a letter shows exactly as it was drawn.
            made.Origin = new Vector2(MathF.Floor(quad.Origin.X), MathF.Round(quad.Origin.Y)) + image.Offset;
            (made.Across, made.Up) = (new(image.Place.Width, 0), new(0, image.Place.Height));
            return;
        }
        var (across, up) = (quad.Across / drawnSize, quad.Up / drawnSize);
        made.Origin = quad.Origin + across * image.Offset.X + up * image.Offset.Y;
        (made.Across, made.Up) = (across * image.Place.Width, up * image.Place.Height);
    }

    public void Dispose()
    {
        _gl.DeleteVertexArray(_layout);
        _gl.DeleteBuffer(_buffer);
    }
}

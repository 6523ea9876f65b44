using System.Numerics;

namespace Keel;

/// <summary>Where something is painted, and how much of it shows.</summary>
readonly record struct PaintContext(Matrix3x2 Place, float Alpha, DrawClip Clip);

/// <summary>
/// Takes what graphics paint, in units from their pivot, into a draw list. What lies outside the clip is left out.
/// </summary>
public sealed class Painter
{
    readonly DrawList _list;
    PaintContext _context;
    ushort _clip;

    internal Painter(DrawList list) => _list = list;

    /// <summary>Pixels of a unit on the screen.</summary>
    public float Scale { get; private set; }

    internal void Enter(in PaintContext context, ushort clip)
    {
        _context = context;
        _clip = clip;
        Scale = new Vector2(context.Place.M21, context.Place.M22).Length();
    }

    public void Box(Rect rect, BoxLook look, Color tint, float sweep = 1)
    {
        var reach = look.Shadow > 0 ? look.ShadowSoftness + look.ShadowDrop : look.OutlineWidth;
        if (rect.Width <= 0 || rect.Height <= 0 || !IsSeen(rect.Grow(reach))) return;
        ref var quad = ref Add(rect, tint, sweep);
        quad.Kind = DrawKind.Box;
        quad.Source = look;
        quad.Part = new(Vector2.Zero, rect.Size);
    }

    /// <param name="part">In the texture's pixels, +y down.</param>
    /// <param name="isShape">Paints only its shape, in the tint.</param>
    public void Texture(Rect rect, Texture texture, Rect part, Color tint, float sweep = 1, bool isShape = false)
    {
        if (rect.Width <= 0 || rect.Height <= 0 || !IsSeen(rect)) return;
        ref var quad = ref Add(rect, tint, sweep);
        quad.Kind = DrawKind.Texture;
        quad.Source = texture;
        quad.Stroke = isShape ? 1 : 0;
        quad.Part = part;
    }

    /// <param name="origin">On the base line.</param>
    /// <param name="size">The font's size in units.</param>
    /// <param name="stroke">The width of the letter's border in units; 0 paints the letter.</param>
    public void Glyph(Vector2 origin, float size, FontFace face, ushort glyph, Color tint, float stroke = 0)
    {
        if (!IsSeen(new(origin.X - size, origin.Y - size, size * 3, size * 3))) return;
        ref var quad = ref Add(new(origin, new(size)), tint, 1);
        quad.Kind = DrawKind.Glyph;
        quad.Source = face;
        quad.Glyph = glyph;
        quad.Stroke = stroke / size;
    }

    internal void List(Canvas canvas)
    {
        ref var quad = ref _list.Add();
        quad = new() { Kind = DrawKind.List, Source = canvas, Tint = uint.MaxValue, Sweep = 1 };
    }

    ref DrawQuad Add(Rect rect, Color tint, float sweep)
    {
        ref var quad = ref _list.Add();
        var place = _context.Place;
        quad.Origin = Vector2.Transform(rect.Min, place);
        quad.Across = new Vector2(place.M11, place.M12) * rect.Width;
        quad.Up = new Vector2(place.M21, place.M22) * rect.Height;
        quad.Tint = (tint with { A = tint.A * _context.Alpha }).Pack();
        quad.Clip = _clip;
        quad.Glyph = 0;
        quad.Stroke = 0;
        quad.Sweep = sweep;
        return ref quad;
    }

    bool IsSeen(Rect rect) => _clip == 0 || BoundsOf(rect, _context.Place).Overlaps(_context.Clip.Area);

    internal static Rect BoundsOf(Rect rect, in Matrix3x2 place)
    {
        var center = Vector2.Transform(rect.Center, place);
        var half = rect.Size / 2;
        var reach = new Vector2(
            MathF.Abs(place.M11) * half.X + MathF.Abs(place.M21) * half.Y,
            MathF.Abs(place.M12) * half.X + MathF.Abs(place.M22) * half.Y);
        return new(center - reach, reach * 2);
    }
}

using System.Numerics;

namespace Keel;

public enum Detail { Full, Low, Far, Tiny }

/// <summary>A flat face with three or four vertices, clockwise seen from outside.</summary>
/// <param name="Shape">Numbers the shape it belongs to.</param>
readonly record struct Face(Vector3 A, Vector3 B, Vector3 C, Vector3 D, bool IsQuad, Pigment Pigment, int Shape)
{
    public Vector3 Center => IsQuad ? (A + B + C + D) / 4 : (A + B + C) / 3;

    /// <summary>Points out of the face; as long as twice its area.</summary>
    public Vector3 Span => IsQuad ? Vector3.Cross(C - A, D - B) : Vector3.Cross(B - A, C - A);

    public Vector3 this[int vertex] => vertex switch { 0 => A, 1 => B, 2 => C, _ => D };
    public int VertexCount => IsQuad ? 4 : 3;
}

/// <summary>Collects the faces that shapes are made of, at the place and in the colours of the item being built.</summary>
sealed class Sketch(Detail detail, Palette palette)
{
    readonly List<Face> _faces = [];

    public Detail Detail => detail;
    public IReadOnlyList<Face> Faces => _faces;
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;
    public Paint Paint { get; set; } = Paint.None;

    /// <summary>Counts the shapes; faces added from now on belong to the next one.</summary>
    public int Shape { get; set; }

    public Pigment Pigment(string name, ModelItem item) =>
        palette.TryGet(name, out var tone) ? tone : throw item.Fault($"there is no colour '{name}'");

    public void Face(Pigment tone, Vector3 a, Vector3 b, Vector3 c) => Add(tone, a, b, c, c, false);

    public void Face(Pigment tone, Vector3 a, Vector3 b, Vector3 c, Vector3 d) => Add(tone, a, b, c, d, true);

    /// <summary>Draws something at a place within this one.</summary>
    public void At(Matrix4x4 place, Action draw)
    {
        var outer = Place;
        Place = place * outer;
        draw();
        Place = outer;
    }

    /// <summary>For convex shapes: turns the face so that it looks away from the middle.</summary>
    public void FaceAwayFrom(Vector3 middle, Pigment tone, Vector3 a, Vector3 b, Vector3 c, Vector3? d = null)
    {
        var outward = Vector3.Dot(Vector3.Cross(b - a, c - a), a + b + c - middle * 3) >= 0;
        if (d is { } last)
        {
            if (outward) Face(tone, a, b, c, last);
            else Face(tone, a, last, c, b);
        }
        else if (outward) Face(tone, a, b, c);
        else Face(tone, a, c, b);
    }

    void Add(Pigment tone, Vector3 a, Vector3 b, Vector3 c, Vector3 d, bool isQuad)
    {
        var place = Place;
        (a, b) = (Vector3.Transform(a, place), Vector3.Transform(b, place));
        (c, d) = (Vector3.Transform(c, place), Vector3.Transform(d, place));
        if (place.GetDeterminant() < 0) (b, c, d) = isQuad ? (d, c, b) : (c, b, b);
        var face = new Face(a, b, c, d, isQuad, tone, Shape);
        if (face.Span.LengthSquared() > 1e-12f) _faces.Add(face);
    }
}

/// <summary>The colours of one item. Each board, sheet or stone asks for its own.</summary>
sealed class Paint(Pigment[] colours, Pigment[] accents, float vary, Dice dice)
{
    public static readonly Paint None = new([new(Vector3.One, 0)], [], 0, new(0));

    public Dice Dice => dice;

    public Pigment Next() => Vary(Pick(colours));

    /// <summary>The second colour, or the first darkened.</summary>
    public Pigment Accent(int at = -1)
    {
        if (accents.Length == 0) return Next().Lit(0.75f);
        return Vary(at < 0 ? Pick(accents) : accents[at % accents.Length]);
    }

    /// <summary>From -1 to 1.</summary>
    public float Sway() => dice.Range(-1f, 1f);

    /// <summary>A little lighter or darker, warmer or cooler.</summary>
    public Pigment Vary(Pigment tone)
    {
        var value = 1 + vary * Sway();
        var warmth = vary * 0.35f * Sway();
        return tone with { Rgb = tone.Rgb * new Vector3(value + warmth, value, value - warmth) };
    }

    Pigment Pick(Pigment[] tones) => tones[dice.Range(0, tones.Length)];
}

/*
 * Builds a boat's body from one set of curves. Build reads the item into a Form, which turns a
 * place along the boat (0 to 1) and a seam into a point. Sides, Inside, Deck and Rail then cut the
 * length into the same number of stations and ask that Form for their vertices, so their parts
 * line up; changing a curve moves them all together. The stern is closed by separate faces, while
 * at the bow the width runs out to 0 and the sides meet.
 */
using System.Numerics;

namespace Keel;

/// <summary>A boat's body: planked sides, a deck between them and a rail on top; the bow looks to +z.</summary>
static class Hulls
{
    // How wide and how high the seams between the side planks lie, from the keel to the rail.
    static readonly Vector2[] Section = [new(0.05f, 0), new(0.56f, 0.07f), new(0.82f, 0.32f), new(0.95f, 0.66f), new(1, 1)];

    /// <summary>
    /// hull: [length, height, width]; bow: how far the rail rises towards the bow; stern: its width as part of the whole;
    /// deck: the deck's height; strakes: colours of the side planks from the keel up; c: the deck, c2: the rail.
    /// </summary>
    public static void Build(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("hull", 3, 3);
        var deck = item.Number("deck", size[1] * 0.6f);
        var strakes = item.Words("strakes").Select(name => sketch.Pigment(name, item)).ToArray();
        // Both the sides and the inside index into this array, so it can't be empty.
        if (strakes.Length == 0) throw item.Fault("'strakes' names the colours of the side planks");

        var form = new Form(size[0], size[1], size[2] / 2, item.Number("bow", 0.4f), item.Number("stern", 0.75f));
        var stations = sketch.Detail == Detail.Far ? 6 : 11;
        Sides(sketch, form, stations, strakes);
        Inside(sketch, form, stations, deck, strakes[^1].Lit(0.9f));
        Deck(sketch, form, stations, deck);
        Rail(sketch, form, stations);
    }

    sealed record Form(float Length, float Height, float HalfWidth, float Bow, float Stern)
    {
        /// <param name="along">0 at the stern, 1 at the bow.</param>
        public float WidthAt(float along)
        {
            // The widest place is at 0.42; from there the width falls to 0 at the bow. Both
            // branches give HalfWidth and are level there, so the side has no kink.
            if (along >= 0.42f) return HalfWidth * (1 - MathF.Pow((along - 0.42f) / 0.58f, 2.3f));
            var part = along / 0.42f;
            // Grows from the stern's width and flattens out: with Stern 0.75, along 0.21 gives
            // part 0.5 and 0.9375 of HalfWidth.
            return HalfWidth * (Stern + (1 - Stern) * part * (2 - part));
        }

        /// <summary>
        /// Lifts the rail by Bow at the bow and by 0.12 at the stern; with Bow 0.4 the middle is
        /// just 0.08 above Height.
        /// </summary>
        public float RailAt(float along) => Height + Bow * along * along * along + 0.12f * (1 - along) * (1 - along);

        public Vector3 Side(float along, Vector2 seam, int side)
        {
            // The sixth power keeps the keel almost flat until near the bow, where it reaches 0.4
            // of Height.
            var keel = 0.4f * Height * MathF.Pow(along, 6);
            // Slopes the bow: at its tip the rail moves forward by 0.06 of Length and the keel
            // back by 0.04.
            var lean = 0.1f * Length * MathF.Pow(along, 4) * (seam.Y - 0.4f);
            return new(side * WidthAt(along) * seam.X, keel + (RailAt(along) - keel) * seam.Y, (along - 0.5f) * Length + lean);
        }

        /// <summary>The inner face of the side, a hand's width in, at a height above the keel.</summary>
        public Vector3 Inner(float along, float height, int side)
        {
            // The height becomes a share of the way from keel to rail, at most 1. Where the keel
            // rises, so does the result: with Height 1, Bow 0.4 and height 0.6, the bow's tip
            // gives about 0.83.
            var at = Side(along, new(1, MathF.Min(height / RailAt(along), 1)), side);
            // Stops at the centre line, or near the bow the two inner faces would cross.
            return at with { X = side * MathF.Max(0, MathF.Abs(at.X) * (0.9f + 0.1f * height / RailAt(along)) - 0.09f) };
        }
    }

    static void Sides(Sketch sketch, Form form, int stations, Pigment[] strakes)
    {
        for (var k = 0; k + 1 < Section.Length; k++)
        {
            // Spreads the colours over the four bands from the keel up: two colours give 0, 0, 1,
            // 1. With more than four, some are passed over.
            var tone = strakes[Math.Min(k * strakes.Length / (Section.Length - 1), strakes.Length - 1)];
            foreach (var side in new[] { -1, 1 })
            {
                for (var i = 0; i < stations; i++)
                {
                    var (from, to) = (i / (float)stations, (i + 1) / (float)stations);
                    var (a, b) = (form.Side(from, Section[k], side), form.Side(from, Section[k + 1], side));
                    var (c, d) = (form.Side(to, Section[k + 1], side), form.Side(to, Section[k], side));
                    // The vertices run round in opposite senses on the two sides, so a point on
                    // the centre line at this station tells which way is out.
                    sketch.FaceAwayFrom(new(0, form.Height * 0.6f, a.Z), sketch.Paint.Vary(tone), a, b, c, d);
                }
            }
            // Closes the stern with this band's strip, in the same colour as its planks.
            var (low, high) = (Section[k], Section[k + 1]);
            sketch.Face(sketch.Paint.Vary(tone), form.Side(0, low, -1), form.Side(0, high, -1),
                form.Side(0, high, 1), form.Side(0, low, 1));
        }
    }

    static void Inside(Sketch sketch, Form form, int stations, float deck, Pigment tone)
    {
        for (var i = 0; i < stations; i++)
        {
            var (from, to) = (i / (float)stations, (i + 1) / (float)stations);
            foreach (var side in new[] { -1, 1 })
            {
                var (a, b) = (form.Inner(from, deck, side), form.Inner(from, form.RailAt(from), side));
                var (c, d) = (form.Inner(to, form.RailAt(to), side), form.Inner(to, deck, side));
                // The sides mirror each other, so one needs the reverse order for both to look
                // inwards.
                if (side > 0) sketch.Face(tone, a, d, c, b);
                else sketch.Face(tone, a, b, c, d);
            }
        }
        var (left, right) = (form.Inner(0, deck, -1), form.Inner(0, deck, 1));
        // At the stern the keel lies at 0, so the inner points are exactly at the deck's height
        // and this rise ends at the rail.
        var rise = new Vector3(0, form.RailAt(0) - deck, 0);
        var shift = new Vector3(0, 0, 0.09f);
        sketch.Face(tone, left + shift, right + shift, right + shift + rise, left + shift + rise);
    }

    static void Deck(Sketch sketch, Form form, int stations, float deck)
    {
        var boards = sketch.Detail == Detail.Far ? 3 : 7;
        for (var k = 0; k < boards; k++)
        {
            // Taken once for each board, so that it keeps its colour over the whole length.
            var tone = sketch.Paint.Next();
            for (var i = 0; i < stations; i++)
            {
                var (from, to) = (i / (float)stations, (i + 1) / (float)stations);
                sketch.Face(tone, At(from, k), At(to, k), At(to, k + 1), At(from, k + 1));
            }
        }

        // Divides the width at each station into equal parts, so the boards narrow with the hull.
        Vector3 At(float along, int k) =>
            Vector3.Lerp(form.Inner(along, deck, -1), form.Inner(along, deck, 1), k / (float)boards);
    }

    static void Rail(Sketch sketch, Form form, int stations)
    {
        const float thick = 0.07f;
        for (var i = 0; i < stations; i++)
        {
            var (from, to) = (i / (float)stations, (i + 1) / (float)stations);
            var tone = sketch.Paint.Accent(i);
            foreach (var side in new[] { -1, 1 }) Piece(tone, from, to, side);
        }
        Across(sketch.Paint.Accent(0));

        // Lays the top, outer and inner faces of one stretch; the underside is left out.
        void Piece(Pigment tone, float from, float to, int side)
        {
            var (a, b, c, d) = (Outer(from, side), Outer(to, side), Inner(to, side), Inner(from, side));
            var up = new Vector3(0, thick, 0);
            var middle = (a + b + c + d) / 4 + up / 2;
            sketch.FaceAwayFrom(middle, tone, a + up, b + up, c + up, d + up);
            sketch.FaceAwayFrom(middle, tone, a, b, b + up, a + up);
            sketch.FaceAwayFrom(middle, tone, d, c, c + up, d + up);
        }

        void Across(Pigment tone)
        {
            var end = Outer(0, 1);
            // A box stands on its own bottom, so this one rests on the rail's line, from 0.04
            // behind the stern to 0.16 ahead of it.
            sketch.At(Matrix4x4.CreateTranslation(0, end.Y, end.Z + 0.06f), () =>
                Boxes.Add(sketch, new(end.X * 2, thick, 0.2f), Vector2.One, 0.01f, tone));
        }

        Vector3 Outer(float along, int side)
        {
            var at = form.Side(along, new(1, 1), side);
            return at with { X = at.X + side * 0.05f };
        }

        Vector3 Inner(float along, int side)
        {
            var at = form.Inner(along, form.RailAt(along), side);
            // Reaches 0.04 further in than the inner face, but not past the centre line.
            return at with { X = at.X - side * MathF.Min(0.04f, MathF.Abs(at.X)) };
        }
    }
}

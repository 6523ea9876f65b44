/*
 * Makes blocks that stand on y = 0 with x and z centred, if wanted with a narrower top and cut
 * edges. Box reads an item's numbers and hands them to Add, which other shapes call directly. Add
 * lays six faces and then, if anything is cut off, twelve edge strips and eight corner triangles;
 * their points all come from Vertex, so neighbours meet exactly.
 */
using System.Numerics;

namespace Keel;

static class Boxes
{
    const float BevelLight = 1.14f;

    /// <summary>box: [width, height, depth], taper: size of the top against the bottom (one number, or for x and z).</summary>
    public static void Box(ModelItem item, Sketch sketch)
    {
        var size = item.Numbers("box", 3, 3);
        var taper = item.Has("taper") ? item.Numbers("taper", 1, 2) : [1];
        var bevel = item.Number("bevel", 0.02f);
        Add(sketch, new(size[0], size[1], size[2]), new(taper[0], taper[^1]), bevel, sketch.Paint.Next());
    }

    public static void Add(Sketch sketch, Vector3 size, Vector2 taper, float bevel, Pigment tone)
    {
        var half = size / 2;
        var middle = new Vector3(0, half.Y, 0);
        // At most 0.6 of the smallest half size goes, so opposite cuts can't meet: a board 0.04
        // high with bevel 0.02 gets 0.012.
        var cut = MathF.Min(bevel, MathF.Min(half.X, MathF.Min(half.Y, half.Z)) * 0.6f);
        if (sketch.Detail != Detail.Full)
        {
            // A block without its round edges would look bigger.
            half -= new Vector3(cut, 0, cut) * 0.3f;
            cut = 0;
        }

        for (var axis = 0; axis < 3; axis++)
            for (var side = -1; side <= 1; side += 2)
                sketch.FaceAwayFrom(middle, tone, On(axis, side, -1, -1), On(axis, side, 1, -1),
                    On(axis, side, 1, 1), On(axis, side, -1, 1));
        if (cut <= 0) return;

        var light = tone.Lit(BevelLight);
        for (var along = 0; along < 3; along++)
            for (var a = -1; a <= 1; a += 2)
                for (var b = -1; b <= 1; b += 2)
                    Edge(along, a, b);
        for (var vertex = 0; vertex < 8; vertex++)
        {
            // The three bits give the signs of x, y and z: 5 becomes (1, -1, 1).
            var signs = new Vector3((vertex & 1) * 2 - 1, (vertex & 2) - 1, (vertex & 4) / 2 - 1);
            sketch.FaceAwayFrom(middle, light, Vertex(signs, 0), Vertex(signs, 1), Vertex(signs, 2));
        }

        void Edge(int along, int a, int b)
        {
            var (first, second) = ((along + 1) % 3, (along + 2) % 3);
            var from = Signs(along, -1, a, b);
            var to = Signs(along, 1, a, b);
            sketch.FaceAwayFrom(middle, light, Vertex(from, first), Vertex(to, first), Vertex(to, second), Vertex(from, second));
        }

        Vector3 On(int axis, int side, int a, int b) => Vertex(Signs(axis, side, a, b), axis);

        // The vertex as it lies on the face across the given axis.
        Vector3 Vertex(Vector3 signs, int axis)
        {
            // Drawn in along the two other axes, a vertex has three positions, one for each face
            // it touches; with cut 0 they coincide.
            var inset = new Vector3(cut);
            inset[axis] = 0;
            var point = signs * (half - inset) + middle;
            // Goes from 1 at the bottom to the taper at the top: taper 0.5 gives 0.75 at half
            // height.
            var grow = Vector2.Lerp(Vector2.One, taper, point.Y / size.Y);
            return point * new Vector3(grow.X, 1, grow.Y);
        }
    }

    static Vector3 Signs(int axis, int along, int first, int second)
    {
        var signs = Vector3.Zero;
        signs[axis] = along;
        signs[(axis + 1) % 3] = first;
        signs[(axis + 2) % 3] = second;
        return signs;
    }
}

/*
 * Checks what is done with outlines given as bare points: scaling, padding, hulls, overlaps, and
 * cutting into triangles or convex pieces. Expected points are written out for small shapes. The
 * cutting is checked by count and area instead, on a bent shape and a star in both directions, so
 * those tests hold for any valid way of cutting.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Outlines as bare lists of points; clockwise unless said otherwise.</summary>
public class OutlineTests
{
    static readonly Vector2[] Square = [new(0, 0), new(0, 1), new(1, 1), new(1, 0)];
    /// <summary>
    /// An L of area 3, with the corner that points inwards, (1, 1), at index 3.
    /// </summary>
    static readonly Vector2[] Corner = [new(0, 0), new(0, 2), new(1, 2), new(1, 1), new(2, 1), new(2, 0)];

    [Fact]
    public void Outlines_are_scaled_and_padded()
    {
        // Scaling goes out from the middle, (0.5, 0.5), so the corner (0, 0) moves to (-0.5,
        // -0.5).
        Assert.Equal([new(-0.5f, -0.5f), new(-0.5f, 1.5f), new(1.5f, 1.5f), new(1.5f, -0.5f)],
            Geometry2D.ScalePolygon(Square, 2));
        // The padded outline begins with the square's last corner, not with its first.
        Assert.Equal([new(1.5f, -0.5f), new(-0.5f, -0.5f), new(-0.5f, 1.5f), new(1.5f, 1.5f)],
            Geometry2D.AddPaddingToPolygon(Square, 0.5f));
        // The corner that points inwards is left out.
        Assert.Equal(5, Geometry2D.AddPaddingToPolygon(Corner, 0.5f).Length);
        Assert.Throws<NotSupportedException>(() => Geometry2D.ScalePolygon(Square[..2], 1));
    }

    [Fact]
    public void The_hull_skips_what_lies_on_its_sides()
    {
        // The points come in counterclockwise, the hull goes out clockwise. Index 4 lies on the
        // lower side and is dropped.
        Assert.Equal([0, 3, 2, 1],
            Geometry2D.ComputeConvexHullIndices([new(0, 0), new(1, 0), new(1, 1), new(0, 1), new(0.5f, 0)]));
        Assert.Equal([0, 1, 2, 4, 5], Geometry2D.ComputeConvexHullIndices(Corner));
        // Equal points leave a single index.
        Assert.Equal([0], Geometry2D.ComputeConvexHullIndices([Vector2.One, Vector2.One]));
        Assert.Empty(Geometry2D.ComputeConvexHullIndices([]));
    }

    [Theory]
    [InlineData(0.5f, 1.5f, true)]
    [InlineData(1.5f, 1.5f, false)]
    [InlineData(1.5f, 0.5f, true)]
    [InlineData(-1, 1, false)] // Level with corners.
    [InlineData(0.5f, 1, true)]
    public void Points_in_a_bent_outline(float x, float y, bool inside) =>
        Assert.Equal(inside, Math.IsPointOverlappingPolygon(new(x, y), Corner));

    [Fact]
    public void Touching_outlines_dont_overlap()
    {
        Assert.False(Math.ArePolygonsOverlapping(Square, [new(1, 0), new(1, 1), new(2, 1), new(2, 0)]));
        Assert.True(Math.ArePolygonsOverlapping(Square, [new(0.9f, 0), new(0.9f, 1), new(2, 1), new(2, 0)]));
        // The second argument is a direction, not an end: this line stops at (0.5, 0.5), inside
        // the square.
        Assert.True(Math.IsLineIntersectingPolygon(new(0.5f, -1), new(0, 1.5f), Square));
        Assert.False(Math.IsLineIntersectingPolygon(new(1.5f, -1), new(0, 3), Square));
        // The line passes 0.5 beside the square, and the width closes that gap.
        Assert.True(Math.IsLineIntersectingPolygon(new(1.5f, -1), new(0, 3), Square, width: 1.1f));
    }

    [Fact]
    public void A_square_is_cut_ear_by_ear()
    {
        var counterClockwise = new Vector2[] { new(0, 0), new(1, 0), new(1, 1), new(0, 1) };
        // The triangles come out clockwise although the outline went the other way.
        Assert.Equal([new(new(0, 0), new(0, 1), new(1, 0)), new(new(1, 0), new(0, 1), new(1, 1))],
            Triangulator2D.GetTriangulateEnumerator(counterClockwise));
        Assert.Equal(new(0.5f, 0.5f), Triangulator2D.TriangulateCentroid(Square)!.Value);
        Assert.Null(Triangulator2D.TriangulateCentroid(Square[..2]));
    }

    /// <summary>
    /// The star's area is that of ten triangles between a long spoke of 2 and a short one of 0.5,
    /// each half of 2 * 0.5 * sin 36 degrees.
    /// </summary>
    public static TheoryData<Vector2[], float> Outlines => new()
    {
        { Corner, 3 },
        { [.. Corner.Reverse()], 3 },
        { Star(), 5 * MathF.Sin(MathF.Tau / 10) },
        { [.. Star().Reverse()], 5 * MathF.Sin(MathF.Tau / 10) },
    };

    [Theory, MemberData(nameof(Outlines))]
    public void Triangles_fill_the_outline(Vector2[] outline, float area)
    {
        var triangles = Triangulator2D.GetTriangulateEnumerator(outline).ToList();
        // Cutting off an ear removes one corner, so n corners give n - 2 triangles: 4 for the L, 8
        // for the star.
        Assert.Equal(outline.Length - 2, triangles.Count);
        Assert.Equal(area, triangles.Sum(t => Polygon2DBase.ComputeSurface([t.VertexA, t.VertexB, t.VertexC])), 1e-4);
    }

    [Theory, MemberData(nameof(Outlines))]
    public void Fewer_convex_pieces_fill_it_too(Vector2[] outline, float area)
    {
        var pieces = Triangulator2D.GetDecomposeEnumerator(outline).ToList();
        // The upper limit is one less than the number of triangles, so at least two of them must
        // have been joined.
        Assert.InRange(pieces.Count, 2, outline.Length - 3);
        Assert.Equal(area, pieces.Sum(piece => Polygon2DBase.ComputeSurface([.. piece])), 1e-4);
        // A piece is convex when its hull has no more area than the piece itself.
        Assert.All(pieces, piece => Assert.Equal(Polygon2DBase.ComputeSurface([.. piece]),
            Polygon2DBase.ComputeSurface([.. Geometry2D.ComputeConvexHullIndices(piece).Select(i => piece[i])]), 1e-4));
    }

    [Theory]
    [InlineData(0.5f, 3, 0, true, true)]
    [InlineData(0.5f, 1, 0, true, false)] // Too short.
    [InlineData(0.5f, -1, 0, false, true)] // Endless, also backwards.
    [InlineData(1.2f, 3, 0, false, false)]
    [InlineData(1.2f, 3, 1, true, true)] // Its edge grazes.
    public void Lines_in_the_scene_meet_outlines_at_any_height(float x, float length, float width, bool finite, bool meets)
    {
        // The outline lies at height 5 and the line at 0, so a hit shows that height is ignored.
        var roof = Square.Select(corner => corner.Vector3TopDown(5)).ToList();
        // The line starts at z = -2: a length of 3 reaches z = 1, a length of 1 ends at -1, short
        // of the outline.
        Assert.Equal(meets, Math.IsLineIntersectingPolygon(new Vector3(x, 0, -2), new(0, 0, length), roof, width, finite));
    }

    [Fact]
    public void Straight_corners_turn_right()
    {
        // The corner (1, 0) lies straight between its neighbours and must not spoil the result.
        // Reversed, the same shape fails, so IsConvex expects a clockwise outline.
        Vector2[] bent = [new(2, 1), new(2, 0), new(1, 0), new(0, 0)];
        Assert.True(Triangulator2D.IsConvex(bent));
        Assert.False(Triangulator2D.IsConvex([.. bent.Reverse()]));
        Assert.False(Triangulator2D.IsConvex(Corner));
    }

    /// <summary>Ten corners, every other one halfway in.</summary>
    static Vector2[] Star() => [.. Enumerable.Range(0, 10).Select(i =>
        new Vector2(MathF.Sin(i * MathF.Tau / 10), MathF.Cos(i * MathF.Tau / 10)) * (i % 2 == 0 ? 2 : 0.5f))];
}

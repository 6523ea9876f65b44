/*
 * Checks the Voronoi diagram against geometry that holds for whatever sites it gets, then against
 * two small layouts worked out by hand. The broad test draws sites, cells for a region and a probe
 * point from one seeded dice, so a failing seed can be replayed.
 */
using WrackleGame;

namespace Wrackle.Tests;

public class VoronoiTests
{
    static readonly Rect Square = new(-4000, -4000, 8000, 8000);

    [Theory]
    [InlineData("strewn")]
    [InlineData("line")]
    [InlineData("circle")]
    [InlineData("lattice")]
    public void Cells_and_regions_are_closed_and_leave_no_gap_and_no_overlap(string pattern)
    {
        for (var seed = 0; seed < 500; seed++)
        {
            var dice = new Dice(seed);
            var diagram = Voronoi.Generate(Sites(pattern, dice), Square);
            // Patterns can put sites outside the square or on top of one another, so some may be
            // left without a cell.
            var cells = diagram.Sites.Where(site => site.Cell.Count > 0).ToList();

            Assert.Equal(1, cells.Sum(cell => (double)cell.ComputeSurface()) / (8000 * 8000), 1e-5);
            // An inner edge belongs to the two cells it parts; one holder would mean a gap, three
            // an overlap.
            Assert.All(diagram.Edges, edge => Assert.Equal(2, cells.Count(cell => cell.Cell.Contains(edge))));
            Assert.All(cells, cell => AssertClosed(cell.Cell));

            var region = new VoronoiRegion();
            region.SetSites(cells.Where(_ => dice.Fraction() < 0.5f));
            region.UpdateBorderEdges(sort: false);
            // Randomly chosen cells may touch at a corner only, where four border edge ends meet,
            // so any even count passes.
            AssertClosed(region.BorderEdges, corners => corners % 2 == 0);

            var point = new Vector2(dice.Range(-4000f, 3999f), dice.Range(-4000f, 3999f));
            var shortest = cells.Min(cell => Vector2.Distance(cell.Position, point));
            // Distances are compared instead of cells, since a point on a border is equally near
            // to two sites.
            Assert.Equal(shortest, Vector2.Distance(cells.First(cell => cell.Contains(point)).Position, point), 0.1f);
        }
    }

    [Fact]
    public void A_cell_that_is_open_to_opposite_sides_keeps_both_corners()
    {
        var west = Voronoi.Generate([new(-1000, 0), new(1000, 0)], Square).Sites[0];

        Assert.Equal([new(-4000, -4000), new(-4000, 4000), new(0, 4000), new(0, -4000)], west.Vertices);
        Assert.True(west.HasEdgesOnBounds);
    }

    [Fact]
    public void Cells_that_meet_in_one_point_are_no_neighbours()
    {
        // The diagonal sites 0 and 2 share just the point (0, 0), which must not add a fifth edge.
        var diagram = Voronoi.Generate([new(-9, -9), new(9, -9), new(9, 9), new(-9, 9)], Square);

        Assert.Equal(4, diagram.Edges.Count);
        Assert.DoesNotContain(diagram.Sites[2], diagram.Sites[0].Neighbors);
    }

    static void AssertClosed(List<DiagramEdge> edges, Func<int, bool>? isWhole = null) =>
        Assert.All(edges.SelectMany(edge => new[] { edge.Start, edge.End }).CountBy(point => point),
            point => Assert.True(isWhole?.Invoke(point.Value) ?? point.Value == 2));

    static List<Vector2> Sites(string pattern, Dice dice)
    {
        var (origin, step) = (Whole(2000), Whole(300));
        // Whole-number points at exactly 65 from the centre, such as 63² + 16² = 65², so many
        // sites share one circle without rounding.
        Vector2[] onCircle = [new(65, 0), new(63, 16), new(60, 25), new(56, 33), new(52, 39), new(39, 52), new(16, 63)];
        var radius = dice.Range(1, 60);
        return [.. Enumerable.Range(0, dice.Range(1, 40)).Select(i => pattern switch
        {
            "line" => origin + step * dice.Range(-12, 12),
            "circle" => origin + radius * onCircle[i % 7] * new Vector2(i % 2 * 2 - 1, i / 2 % 2 * 2 - 1),
            "lattice" => Whole(5) * 1000,
            _ => dice.InDisc() * 5000,
        })];

        Vector2 Whole(int range) => new(dice.Range(-range, range + 1), dice.Range(-range, range + 1));
    }
}

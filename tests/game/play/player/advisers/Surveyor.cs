/*
 * Turns an order for a building into clicks of the construction tools. The streets are planned
 * once, as links sorted by their distance from the heart; which of them are laid is read from the
 * town anew each time. TryPlace lists the free plots along the laid streets, nearest first, and
 * has the tool try them one after another. When the nearest few fail, it orders the next link
 * instead and returns false, so the caller has to ask again once that walkway stands.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Lays out the town as a comb: a main street through the heart from west to east, and lanes across it. The south-west stays
/// open water, for the boats.
/// </summary>
/// <param name="hands">They work the tools.</param>
/// <param name="lanes">On each side of the heart.</param>
/// <param name="laneLength">In walkways of ten metres.</param>
sealed class Surveyor(ToolHands hands, int lanes = 3, int laneLength = 5) : Adviser
{
    /// <summary>One walkway, from an edge of the heart or the middle of a pontoon to the middle of the next.</summary>
    readonly record struct Link(Vector2 From, Vector2 To)
    {
        public Vector2 Direction => (To - From).Direction();
        /// <summary>
        /// Grown by one metre, since From and To run along the middle of the walkway and its kerbs
        /// lie a metre to either side.
        /// </summary>
        public Rect Area => Rect.Between(From, To).Grow(1);
    }

    /// <param name="Door">On the kerb.</param>
    /// <param name="Outwards">Away from the street.</param>
    readonly record struct Plot(Vector2 Door, Vector2 Outwards);

    /// <summary>Neighbours may touch.</summary>
    const float Slack = 0.1f;
    const int MostTries = 6;

    /// <summary>
    /// Closed to everything but jetties: all that lies west of x = 7 and south of y = -1.
    /// </summary>
    static readonly Rect Harbour = Rect.Between(new(-200, -200), new(7, -1));

    List<Link> Streets { get; } = PlanStreets(lanes, laneLength);

    /// <summary>
    /// A link counts as laid once a finished walkway has its position inside the link's area. The
    /// query runs again at each use, so it follows the town as it grows.
    /// </summary>
    IEnumerable<Link> Laid => Streets.Where(link => Town.WalkwaySegments.Exists(
        walkway => walkway.Buildable.Stands() && link.Area.Contains(walkway.Transform.Position.Vector2TopDown())));

    /// <summary>Orders the building on the nearest free plot, or more street when there is none.</summary>
    public bool TryPlace(BuildableProperties building)
    {
        var plots = FindPlots(building).ToList();
        // Each try works the real tool, which may refuse a plot that looked free here. After six
        // refusals more street is preferred, and the farther plots get their turn only when no
        // street is left to lay.
        if (plots.Take(MostTries).Any(plot => TryPlace(building, plot))) return true;
        if (FindNextStreet(forHarbour: IsJetty(building)) is not { } street)
            return plots.Skip(MostTries).Any(plot => TryPlace(building, plot));
        Lay(street);
        return false;
    }

    static List<Link> PlanStreets(int lanes, int laneLength)
    {
        List<Link> links = [];
        Chain([new(0, 4), .. Enumerable.Range(1, laneLength).Select(step => new Vector2(0, 3 + 10 * step))]);
        var lastLane = 16 * lanes;
        // For three lanes this gives 5, 10, 16, 24, 32, 40, 48, 58, 68: there is a joint at every
        // lane (16, 32, 48), and two links run on beyond the last one.
        int[] mainStreet = [5, 10, .. Enumerable.Range(2, 2 * lanes - 1).Select(step => 8 * step), lastLane + 10, lastLane + 20];
        foreach (var side in (int[])[1, -1])
        {
            Chain([.. mainStreet.Select(x => new Vector2(side * x, 0))]);
            // Lanes on the east side run both north and south, those on the west side only north,
            // which keeps the harbour free.
            for (var x = 16; x <= lastLane; x += 16)
                foreach (var north in side > 0 ? (int[])[1, -1] : [1])
                    Chain([.. Enumerable.Range(0, laneLength + 1).Select(step => new Vector2(side * x, north * 10 * step))]);
        }
        // Within a chain each link ends farther out than the one before, so this order never lays
        // a link ahead of the one it continues.
        return [.. links.OrderBy(link => Walk(link.To))];

        void Chain(Vector2[] points) => links.AddRange(points.Zip(points.Skip(1), (from, to) => new Link(from, to)));
    }

    /// <summary>
    /// Distance along the axes, as the streets run: (16, 10) is 26 away from the heart.
    /// </summary>
    static float Walk(Vector2 place) => MathF.Abs(place.X) + MathF.Abs(place.Y);

    static bool IsJetty(BuildableProperties building) => building.Prefab.Get<MooringPoint>().Exists();

    IEnumerable<Plot> FindPlots(BuildableProperties building)
    {
        // Planned streets count as taken even before they are laid, or a building could block a
        // later link. Boats are left out, and walkways are covered by the links' areas.
        var taken = Town.Buildables.Where(other => !other.Get<Boat>().Exists() && !other.Get<WalkwaySegment>().Exists())
            .Select(other => Footprint(other.Properties, other.Transform.Position.Vector2TopDown(),
                other.Transform.Forward.Vector2TopDown()))
            .Concat(Streets.Select(link => link.Area)).ToList();
        return Kerbs().Where(plot =>
        {
            // Depth is half the building's depth, so this centre puts its front edge on the kerb.
            // Without the slack, that touching edge could count as an overlap.
            var area = Footprint(building, plot.Door + plot.Outwards * building.Depth, plot.Outwards).Grow(-Slack);
            var isInPlace = IsJetty(building) ? area.Max.X < -7 && area.Max.Y < 0 : !area.Overlaps(Harbour);
            // Boats need room beside a jetty.
            return isInPlace && !taken.Exists((IsJetty(building) ? area.Include(area.Move(Vector2.UnitX)) : area).Overlaps);
        }).OrderBy(plot => Walk(plot.Door));
    }

    static Rect Footprint(BuildableProperties building, Vector2 center, Vector2 facing)
    {
        // Width and Depth are half sizes. A building of Width 3 and Depth 2 covers 6 by 4 when it
        // faces north or south, and 4 by 6 when it faces east or west.
        Vector2 half = MathF.Abs(facing.Y) > 0.7f ? new(building.Width, building.Depth) : new(building.Depth, building.Width);
        return new(center - half, 2 * half);
    }

    IEnumerable<Plot> Kerbs()
    {
        for (var x = -4; x <= 4; x++) yield return new(new(x, Heart.Properties.Depth), Vector2.UnitY);
        foreach (var link in Laid)
        {
            var across = new Vector2(link.Direction.Y, -link.Direction.X);
            // Doors keep two metres from both ends of a link, so one of ten metres offers places 2
            // to 8 on each side.
            for (var along = 2; along <= Vector2.Distance(link.From, link.To) - 2; along++)
                foreach (var side in (Vector2[])[across, -across])
                    yield return new(link.From + link.Direction * along + side, side);
        }
    }

    bool TryPlace(BuildableProperties building, Plot plot)
    {
        hands.Take(building.AssetName);
        // Only buildings placed with a single-construction cursor can come here; the cast throws
        // for another kind.
        var tool = (SingleConstructionCursorProperties)building.PlacementCursorProperties!;
        var pointer = plot.Door + plot.Outwards / 2;
        hands.Point(pointer.X, pointer.Y);
        var middle = plot.Door + plot.Outwards * building.Depth;
        // The tool may move its preview away from the pointer, so the click is made only if the
        // preview is valid and within 0.3 of the planned middle. A preview that is gone afterwards
        // is the sign of success.
        if (tool.Preview is { IsValid: true } preview && preview.Transform.Position.Vector2TopDown().IsInRange(middle, 0.3f))
            hands.Press(MouseButton.Left);
        var isPlaced = tool.Preview is null;
        ToolHands.PutAway();
        return isPlaced;
    }

    /// <summary>None when all that was planned is laid.</summary>
    Link? FindNextStreet(bool forHarbour) =>
        Streets.Except(Laid).Where(street => !forHarbour || street.To is { X: < 0, Y: 0 })
            .Select(street => (Link?)street).FirstOrDefault();

    /// <summary>
    /// Does nothing while another walkway is unfinished or none can be placed, so the street grows
    /// by one link at a time.
    /// </summary>
    void Lay(Link street)
    {
        var walkway = Building("walkway");
        if (Town.WalkwaySegments.Exists(site => !site.Buildable.Stands()) || !walkway.ReturnCanBePlaced(Town)) return;
        var startsAtHeart = Walk(street.From) <= Heart.Properties.Width;
        // A pontoon reaches a metre past its middle, so 1.3 starts just beyond its edge. The end
        // gets the same 1.3, which is where the next link of a straight chain starts.
        var start = street.From + street.Direction * (startsAtHeart ? 0.3f : 1.3f);
        var end = street.To + street.Direction * 1.3f;
        hands.Take(walkway.AssetName);
        hands.Click(start.X, start.Y);
        hands.Click(end.X, end.Y);
        ToolHands.PutAway();
    }
}

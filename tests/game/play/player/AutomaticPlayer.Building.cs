/*
 * Places the plan's next building beside the street, or adds a walkway when no kerb will take it.
 * Build tries the spots from Kerbs through TryPlace and falls back on LengthenStreet; both work
 * the shared hands and put the tool away at the end. The street runs along X through 0, so its two
 * sides differ only in sign.
 */
using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Its town is one street, which leaves the heart to the east and to the west, with buildings on both sides.</summary>
sealed partial class AutomaticPlayer
{
    const int MostSites = 2;
    const float StreetStep = 8;

    static Buildable Heart => Construction.Townheart!.Buildable;

    void Build()
    {
        var sites = Town.Buildables.FindAll(building => building.IsInConstruction());
        if (sites.Count >= MostSites) return;
        // Only the first unlocked building counts: if it can't be placed now, the turn ends
        // without trying later ones.
        if (plan.StillToPlace(Town).Find(building => building.IsUnlocked()) is not { } next || !next.ReturnCanBePlaced(Town))
            return;
        // An unfinished walkway offers no kerbs yet, so another isn't added while one is being
        // built.
        if (!TryPlace(next) && !sites.Exists(site => site.Get<WalkwaySegment>().Exists())) LengthenStreet();
    }

    bool TryPlace(BuildableProperties building)
    {
        _hands.Take(building.AssetName);
        var tool = (SingleConstructionCursorProperties)building.PlacementCursorProperties!;
        foreach (var place in Kerbs().OrderBy(place => place.Length()))
        {
            _hands.Point(place.X, place.Y);
            // Either direction across the street will do, within about 25 degrees.
            var facesStreet = MathF.Abs(tool.Preview!.Transform.Forward.Z) > 0.9f;
            if (!tool.Preview.IsValid || !facesStreet) continue;
            _hands.Press(MouseButton.Left);
            break;
        }
        // A preview that is gone shows that the press has placed the building, so this is read
        // before the tool is put away.
        var isPlaced = tool.Preview is null;
        PutToolAway();
        return isPlaced;
    }

    /// <summary>Places just off the long sides of the heart and of every finished walkway.</summary>
    static IEnumerable<Vector2> Kerbs()
    {
        var decks = Town.WalkwaySegments.Select(walkway => walkway.Buildable).Where(deck => !deck.IsInConstruction());
        foreach (var deck in decks.Append(Heart))
        {
            var (length, width) = deck == Heart ? (deck.Properties.Width, deck.Properties.Depth) : (deck.Properties.Depth, 1);
            for (var along = 1 - length; along < length; along++)
                foreach (var side in (int[])[1, -1])
                    yield return new(deck.Transform.Position.X + along, side * (width + 0.5f));
        }
    }

    void LengthenStreet()
    {
        var walkway = Assets.Get<BuildableProperties>("walkway");
        if (!walkway.ReturnCanBePlaced(Town)) return;
        // An even number of walkways sends the next towards positive X, an odd one towards
        // negative.
        var way = Town.WalkwaySegments.Count % 2 == 0 ? 1 : -1;
        // Multiplying by the direction makes the farthest pontoon on that side the largest: going
        // negative, one at -15 gives 16 and one at 15 gives -14. The heart's width serves while
        // that side has none.
        var end = Town.Buildables.Where(deck => deck.Get<WalkwayPonton>().Exists())
            .Select(pontoon => way * pontoon.Transform.Position.X + 1).Append(Heart.Properties.Width).Max();
        _hands.Take(walkway.AssetName);
        _hands.Click(way * (end + 0.3f), 0);
        _hands.Click(way * (end + StreetStep + 0.3f), 0);
        PutToolAway();
    }

    static void PutToolAway() => GameManager.CursorManager!.Deactivate(cancelled: true);
}

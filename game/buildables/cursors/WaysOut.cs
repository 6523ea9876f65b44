namespace WrackleGame;

/// <summary>Foresees, while a building is being placed, whether the town could still grow afterwards.</summary>
public sealed class WaysOut
{
    /// <summary>What the shortest walkway takes with its pontoon, but for a margin, so that it may touch others.</summary>
    const float Margin = 0.02f, HalfWidth = 1 - Margin, Length = 4 - Margin;

    List<Polygon> _free = [];
    (int Outlines, int Decks) _searchedAmong;

    /// <summary>
    /// Whatever is built or taken away changes one of the two numbers, and only then what is free can change.
    /// </summary>
    public static (int Outlines, int Decks) CountTown() => (Buildable.BlockingPolygons.Count, Hookable.Hookables.Count);

    public void Forget() => _searchedAmong = default;

    /// <summary>No walkway could leave the town any more. A deck closes nothing: it has edges of its own.</summary>
    public bool AreClosedBy(ConstructionPreview preview)
    {
        if (preview.Properties.Prefab.Get<Hookable>().Exists()) return false;
        if (_searchedAmong != CountTown()) (_free, _searchedAmong) = ([.. Search()], CountTown());
        var building = preview.BlockingPolygon;
        building.Update(checkPosition: true);
        return _free.Count > 0 && _free.TrueForAll(way => way.IsOverlapping(building));
    }

    static IEnumerable<Polygon> Search()
    {
        foreach (var outline in Buildable.BlockingPolygons) outline.Update(checkPosition: true);
        return
            from deck in Hookable.Hookables
            where deck.Exists() && deck.CanHookConstruction()
            let surroundings = deck.Buildable.OutlinePolygon.Bounds.Grow(Length)
            let neighbours = Buildable.BlockingPolygons.Where(outline => outline.Bounds.Overlaps(surroundings)).ToArray()
            from edge in deck.Edges
            from point in edge.GridPoints
            where WorldManager.IsInConstructionRadius(point)
            let way = Polygon.ReturnFromLine(At(edge, point, Margin), At(edge, point, Length), HalfWidth)
            where !Array.Exists(neighbours, outline => way.IsOverlapping(outline))
            select way;
    }

    static Vector2 At(Hookable.Edge edge, Vector3 point, float ahead) => (point - edge.InwardNormal * ahead).Vector2TopDown();
}

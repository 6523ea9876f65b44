namespace WrackleGame;

/// <summary>The water of one tile: its regions in their colours, their borders in ink, and its drowned roads.</summary>
public sealed class WorldMapSea : Component
{
    [Authored] MeshRenderer _meshRenderer = null!;
    [Authored] LineRenderer _borderPrefab = null!, _roadPrefab = null!;
    /// <summary>A border between just these kinds isn't drawn.</summary>
    [Authored] WorldRegionTypeFlags[] _noBorderFlags = [];

    public void Initialize(WorldTile worldTile)
    {
        if (worldTile.TryReturnWorldMapRegionMeshAndBounds(out var mesh, out _)) _meshRenderer.Mesh = mesh;
        else
        {
            var bounds = worldTile.FogOfWarBounds;
            _meshRenderer.Transform.LocalPosition += bounds.Center.Vector3TopDown(0);
            _meshRenderer.Transform.LocalScale = bounds.Size.Vector3TopDown(1);
            _meshRenderer.Tint = WorldManager.ReturnRegionProperties(WorldRegionType.None)?.MapColor ?? Color.White;
        }
        var shown = worldTile.WorldBounds;
        _meshRenderer.Values.Set("bounds", new Vector4(shown.Min, shown.Max.X, shown.Max.Y));
        foreach (var region in worldTile.Regions)
            if (region.Type != WorldRegionType.Shallow) InstantiateRegionBorder(region.Border);
        foreach (var road in worldTile.Roads) InstantiateLineRenderer(_roadPrefab, road.Nodes);
    }

    /// <summary>One line for each run of segments that are drawn.</summary>
    void InstantiateRegionBorder(IReadOnlyList<WorldRegionBorderSegment> border)
    {
        // Begun behind a gap, so that no run is cut in two where the list ends.
        var gap = border.ToList().FindLastIndex(segment => !IsDrawn(segment));
        List<Vector2> run = [];
        for (var i = 1; i <= border.Count; i++)
        {
            var segment = border[(gap + i) % border.Count];
            if (IsDrawn(segment)) run.AddRange(run.Count == 0 ? [segment.Start, segment.End] : [segment.End]);
            if (run.Count == 0 || IsDrawn(segment) && i < border.Count) continue;
            InstantiateLineRenderer(_borderPrefab, run);
            run.Clear();
        }
    }

    bool IsDrawn(WorldRegionBorderSegment segment) => segment.Neighbor is not null && !_noBorderFlags.Contains(segment.Flags);

    void InstantiateLineRenderer(LineRenderer prefab, IReadOnlyList<Vector2> corners)
    {
        // A ribbon turns halfway at each point: one close to either side of a corner keeps it straight between the corners.
        List<Vector3> points = [];
        foreach (var (from, to) in corners.Zip(corners.Skip(1)))
        {
            var inset = (to - from).Direction() * MathF.Min(6, Vector2.Distance(from, to) / 3);
            points.AddRange(new[] { from, from + inset, to - inset }.Select(point => point.Vector3TopDown(0)));
        }
        points.Add(corners[^1].Vector3TopDown(0));
        foreach (var line in prefab.InstantiateOnMap(Transform).GetAllInChildren<LineRenderer>(includeInactive: true))
            line.SetPoints([.. points]);
    }
}

namespace WrackleGame;

/// <summary>Takes the landmarks that a generator lays out for whoever is authoring a tile.</summary>
public interface ILandmarkEditor
{
    void AddLandmark(ILandmarkBehaviourProvider landmarkBehaviourProvider, Vector2 position);

    void RemoveLandmarksInRegion(IRegion region);
}

/// <summary>
/// Lays a region's landmarks out in clusters, deep inside it and off the roads. It takes three steps, so that an author can look
/// at each: the grid, the clusters, the landmarks.
/// </summary>
public sealed class SimpleLandmarkGenerator : Asset
{
    const float RoadWidth = 75;

    /// <param name="DistanceFromBorder">In sectors: -1 outside the region, 0 partly in it.</param>
    public sealed record Sector(Rect Bounds, bool IsInside, bool IntersectsWithRoad, int DistanceFromBorder);

    [Authored, Limit(1)] int _tilesPerCluster = 25;
    [Authored] float _clusterRadius = 250;
    [Authored] Vector2 _sectorSize = new(100);
    [Authored] LandmarkClusterGeneratorBase _clusterGenerator = null!;

    public List<Sector> Sectors { get; } = [];

    /// <summary>Their middles, the deepest first.</summary>
    public List<Vector2> Clusters { get; } = [];

    int SpawnSectorCount => Sectors.Count(sector => sector is { IsInside: true, IntersectsWithRoad: false });

    public void GenerateGrid(VoronoiData data, IRegion region)
    {
        var count = Vector2.Round(region.Bounds.Size / _sectorSize);
        var (size, width) = (region.Bounds.Size / count, (int)count.X);
        var depths = new int[width, (int)count.Y];
        var shape = new Rectangle();
        Sectors.Clear();
        for (var i = 0; i < depths.Length; i++)
        {
            var bounds = new Rect(region.Bounds.Min + size * new Vector2(i % width, i / width), size);
            shape.Set(bounds);
            var percent = Numbers.RoundToInt(100 * (region.ReturnOverlap(shape) / (size.X * size.Y)).Clamp01());
            depths[i % width, i / width] = percent switch { 0 => -1, < 100 => 0, _ => ChessboardDistance.Unknown };
            Sectors.Add(new(bounds, percent == 100, percent > 0 && data.IntersectsWithRoad(shape, RoadWidth), 0));
        }
        ChessboardDistance.Fill(depths, outside: -1);
        for (var i = 0; i < Sectors.Count; i++)
            Sectors[i] = Sectors[i] with { DistanceFromBorder = depths[i % width, i / width] };
        Log.Info($"{SpawnSectorCount} tiles with maximum distance from border: {depths.Cast<int>().Append(0).Max()}");
    }

    public void GenerateClusters()
    {
        var wanted = SpawnSectorCount / _tilesPerCluster;
        Clusters.Clear();
        var depths = Sectors.Where(sector => sector.DistanceFromBorder > 0).GroupBy(sector => sector.DistanceFromBorder);
        foreach (var candidates in depths.OrderByDescending(depth => depth.Key).Select(depth => depth.Reverse().ToList()))
        {
            while (Clusters.Count < wanted && candidates.Count > 0)
            {
                var sector = candidates.DrawFromBag([]);
                var isCrowded = Clusters.Exists(other => other.IsInRange(sector.Bounds.Center, 2 * _clusterRadius));
                if (!isCrowded && !sector.IntersectsWithRoad) Clusters.Add(sector.Bounds.Center);
            }
        }
    }

    /// <summary>They replace those that the editor has in the region.</summary>
    public void GenerateLandmarks(ILandmarkEditor landmarkEditor, IRegion region)
    {
        if (Clusters.Count == 0) return;
        landmarkEditor.RemoveLandmarksInRegion(region);
        _clusterGenerator.Generate(this, region);
        foreach (var (provider, position) in _clusterGenerator.GeneratedLandmarks) landmarkEditor.AddLandmark(provider, position);
    }

    public bool IsValidPosition(Vector2 position) =>
        Sectors.Exists(sector => sector.DistanceFromBorder > 0 && sector.Bounds.Contains(position));
}

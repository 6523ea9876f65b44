namespace WrackleGame;

/// <summary>A landmark's true outline, at which a steered town stops.</summary>
public sealed class WorldMapLandmarkPolygonVisual : Component
{
    [Authored] PolygonMeshRenderer _meshRenderer = null!;
    [Authored] PolygonLineRenderer _lineRenderer = null!;
    /// <summary>How much of its region's colour the ground takes.</summary>
    [Authored] float _regionShare = 0.45f;

    public void Initialize(WorldMapLandmark landmark)
    {
        var outline = landmark.Outline.Points.ToArray();
        _meshRenderer.Initialize(outline);
        _lineRenderer.InitializeLocalSpace(outline);
        if (WorldManager.ReturnRegionProperties(landmark.Spawner.RegionType) is not { } region) return;
        var ground = _meshRenderer.Get<MeshRenderer>()!;
        ground.Tint = Color.Lerp(ground.Tint, region.MapColor, _regionShare);
    }
}

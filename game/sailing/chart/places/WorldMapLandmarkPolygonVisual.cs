namespace WrackleGame;

/// <summary>A landmark's true outline, at which a steered town stops.</summary>
public sealed class WorldMapLandmarkPolygonVisual : Component
{
    [Authored] PolygonMeshRenderer _meshRenderer = null!;
    [Authored] PolygonLineRenderer _lineRenderer = null!;

    public void Initialize(WorldMapLandmark landmark)
    {
        var outline = landmark.Outline.Points.ToArray();
        _meshRenderer.Initialize(outline);
        _lineRenderer.InitializeLocalSpace(outline);
    }
}

namespace WrackleGame;

/// <summary>The line of a course: in one colour as far as the stored energy reaches, in another beyond.</summary>
public sealed class WorldMapPath : Component
{
    [Authored] LineRenderer _lineRenderer = null!, _beyondRangeRenderer = null!;
    [Authored] Color _pathHasFuelColor = Color.White, _pathHasNoFuelColor = Color.White;
    [Authored] Transform _endLocationMarker = null!;

    public bool IsEnabled => SceneObject.ActiveSelf;

    public void Enable() => SceneObject.SetActive(true);

    public void Disable() => SceneObject.SetActive(false);

    public void UpdatePath(MapPath path)
    {
        var reach = path.EvaluatedState == MapPath.State.DestinationOutOfRange ? Engine.ReturnRange() / path.Length : 1;
        _lineRenderer.Tint = path.EvaluatedState == MapPath.State.DestinationBlocked ? _pathHasNoFuelColor : _pathHasFuelColor;
        _beyondRangeRenderer.Tint = _pathHasNoFuelColor;
        path.SetLineRendererPositions(_lineRenderer, 0, reach);
        path.SetLineRendererPositions(_beyondRangeRenderer, reach);
    }

    /// <summary>Without the share that lies behind.</summary>
    public void SetPathPositions(MapPath path, float fraction) => path.SetLineRendererPositions(_lineRenderer, fraction);

    public void EnableEndPositionMarker(Vector3 position)
    {
        _endLocationMarker.Position = position;
        _endLocationMarker.SceneObject.SetActive(true);
    }

    public void DisableEndPositionMarker() => _endLocationMarker.SceneObject.SetActive(false);
}

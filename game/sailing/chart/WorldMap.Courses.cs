namespace WrackleGame;

// What the chart shows of a course: its line, and what it costs so far at every hundred metres and in all.
public sealed partial class WorldMap
{
    /// <summary>Pixels. Nearer together, the numbers along a course would cover each other.</summary>
    const float CostLabelSpacing = 76;

    [Authored] WorldMapPath _movementPath = null!, _planningPath = null!;
    [Authored] WorldMapEnergyCostMarker _energyCostMarkerPrefab = null!;

    readonly List<WorldMapEnergyCostMarker> _distanceMarkers = [];
    /// <summary>The planned course leads to it.</summary>
    WorldMapPointOfInterest? _destination;
    /// <summary>As the button that sets sail was told last.</summary>
    bool _isHeldUp;

    /// <summary>Where the planned course leads, if there is one.</summary>
    public Vector3? PlannedEnd { get; private set; }

    /// <summary>Courses bend around them.</summary>
    public List<MapObstacle> Obstacles { get; } = [];

    /// <summary>The player wants to sail the planned course.</summary>
    public Signal OnMovementPress { get; } = new();

    /// <summary>He has changed his mind about it.</summary>
    public Signal OnCourseDropped { get; } = new();

    public void EnablePlanningPath()
    {
        _destination = null;
        _planningPath.Enable();
        _planningPath.DisableEndPositionMarker();
        Canvas.SetCostTooltipActive(true);
        Canvas.SetMovementButtonActive(false);
    }

    public void UpdatePlanningPath(MapPath path)
    {
        PlannedEnd = path.Destination;
        _planningPath.UpdatePath(path);
        var end = _worldCameraController.Camera.WorldToScreen(path.ReturnLerpedPosition(1).Vector3TopDown(0));
        Canvas.UpdateCostTooltip(_engine.ReturnEnergyCost(path.Length), end);
        var isInReach = _destination.OrNull()?.IsInReachFrom(BoundFor ?? _townheart.Position) == true;
        Canvas.UpdateCourseCard(path, _destination.OrNull()?.NameAndNews, isInReach, IsTownMovementBlocked);
        if (_isHeldUp != IsTownMovementBlocked) AnnounceState(path);
        UpdatePlannedDistanceMarkers(path);
    }

    public void SetPlanningPath(MapPath path, WorldMapPointOfInterest? destination = null)
    {
        EnablePlanningPath();
        _destination = destination;
        UpdatePlanningPath(path);
        Canvas.SetMovementButtonActive(path.LeadsAway);
        // The button hears of changes only while it is shown.
        AnnounceState(path);
        if (path is { EvaluatedState: MapPath.State.Ok, LeadsAway: true })
            _planningPath.EnableEndPositionMarker(path.Destination);
    }

    /// <summary>False when none is planned.</summary>
    public bool TryDropPlannedCourse()
    {
        if (!Canvas.OffersCourse) return false;
        OnCourseDropped.Raise();
        return true;
    }

    public void DisablePlanningPath()
    {
        (_destination, PlannedEnd) = (null, null);
        _planningPath.Disable();
        Canvas.SetMovementButtonActive(false);
        Canvas.SetCostTooltipActive(false);
        HideDistanceMarkers(from: 0);
    }

    /// <inheritdoc cref="WorldMapCanvas.SetPressHints"/>
    public void SetPressHints(bool plans, bool sails) => Canvas.SetPressHints(plans, sails);

    public void DisableMovementPath() => _movementPath.Disable();

    void AnnounceState(MapPath path)
    {
        _isHeldUp = IsTownMovementBlocked;
        MapEvent.DispatchMapPathStateUpdated(path.EvaluatedState);
    }

    void SetMovementPath(MapPath path)
    {
        _movementPath.Enable();
        _movementPath.UpdatePath(path);
        _movementPath.EnableEndPositionMarker(path.Destination);
        DisablePlanningPath();
    }

    void UpdatePlannedDistanceMarkers(MapPath path)
    {
        var spacing = GameSettings.Instance!.GameplaySettings.UnitsPerNode;
        var (count, range) = ((int)(path.Length / spacing) + 1, _engine.ReturnEnergyRange());
        var labelStride = (int)MathF.Ceiling(CostLabelSpacing * _worldCameraController.UnitsPerPixel / spacing);
        for (var i = 0; i < count; i++)
        {
            if (i == _distanceMarkers.Count) _distanceMarkers.Add(_energyCostMarkerPrefab.InstantiateOnMap(Transform));
            var distance = spacing * i;
            // The first would cover the town, the last the total.
            var hasLabel = i > 0 && i % labelStride == 0 && distance < path.Length - spacing * labelStride / 2;
            _distanceMarkers[i].Initialize(_engine.ReturnEnergyCost(distance), path.ReturnPosition(distance),
                inRange: distance < range, hasLabel);
        }
        HideDistanceMarkers(from: count);
    }

    void HideDistanceMarkers(int from)
    {
        for (var i = from; i < _distanceMarkers.Count; i++) _distanceMarkers[i].SceneObject.SetActive(false);
    }
}

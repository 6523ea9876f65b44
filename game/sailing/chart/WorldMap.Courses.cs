namespace WrackleGame;

// The planned course. Only its goal is kept: the way there from where the town lies, what that costs and what stands against it
// are reckoned anew in each frame.
public sealed partial class WorldMap
{
    /// <summary>The pixels between two numbers along a course. Nearer together, they would cover each other.</summary>
    const float CostLabelSpacing = 76;

    [Authored] MapPathCalculator _mapPathCalculator = null!;
    [Authored] WorldMapPath _movementPath = null!, _planningPath = null!;
    [Authored] WorldMapEnergyCostMarker _energyCostMarkerPrefab = null!;

    readonly List<WorldMapEnergyCostMarker> _distanceMarkers = [];
    MapPath _planningCourse = null!;

    public MapGoal? Goal { get; private set; }

    /// <summary>The way to the goal. None when the town is there.</summary>
    public MapPath? PlannedCourse => Goal is not null && _planningCourse.LeadsAway ? _planningCourse : null;

    /// <summary>What the planned course costs, in energy.</summary>
    public float PlannedCost => _engine.ReturnEnergyCost(PlannedCourse?.Length ?? 0);

    /// <summary>The planned course costs more than the town can store, so waiting doesn't help.</summary>
    public bool IsBeyondStorage => PlannedCost > _engine.EnergyGrid?.ReturnStorageCapacity();

    public bool IsCoursePlanned => Goal is { IsTrial: false } && PlannedCourse is not null;

    public bool CanSetSail => IsCoursePlanned && _planningCourse.EvaluatedState == MapPath.State.Ok && !IsTownMovementBlocked;

    /// <summary>Drifters get to the goal from where the town lies.</summary>
    public bool IsGoalInReach => !_townheart.IsMoving && Goal?.Place.OrNull()?.IsInReachFrom(_townheart.Position) == true;

    /// <summary>The landmarks on the chart. Courses bend around them.</summary>
    public List<MapObstacle> Obstacles { get; } = [];

    public void Plan(MapGoal? goal)
    {
        Goal = goal;
        UpdatePlanningPath();
    }

    public void SetSail()
    {
        if (!CanSetSail) return;
        var course = new MapPath(_mapPathCalculator, Obstacles, _townheart.Transform);
        course.CalculatePath(_planningCourse.Destination);
        MoveTo(course);
    }

    /// <inheritdoc cref="WorldMapCanvas.SetPressHints"/>
    public void SetPressHints(bool plans, bool sails) => Canvas.SetPressHints(plans, sails);

    public void DisableMovementPath() => _movementPath.Disable();

    void InitializeCourses()
    {
        _planningCourse = new(_mapPathCalculator, Obstacles, _townheart.Transform);
        _planningCourse.AddStateEvaluator(new MapPathOutOfRangeEvaluator(_engine));
        _planningCourse.AddStateEvaluator(new MapPathBlockedEvaluator(this, GameplaySettings.ReturnConstructionRadius()));
    }

    void UpdatePlanningPath()
    {
        // At a landmark within reach the town stays: a course would cost energy and bring nothing.
        if (Goal is { } goal)
            _planningCourse.CalculatePath(goal.Place is WorldMapLandmark && IsGoalInReach ? _townheart.Position : goal.End);
        if (PlannedCourse is { } course)
        {
            _planningPath.Enable();
            _planningPath.UpdatePath(course);
            if (IsCoursePlanned && course.EvaluatedState == MapPath.State.Ok)
                _planningPath.EnableEndPositionMarker(course.Destination);
            else _planningPath.DisableEndPositionMarker();
        }
        else _planningPath.Disable();
        UpdatePlannedDistanceMarkers();
    }

    void SetMovementPath(MapPath path)
    {
        _movementPath.Enable();
        _movementPath.UpdatePath(path);
        _movementPath.EnableEndPositionMarker(path.Destination);
    }

    void UpdatePlannedDistanceMarkers()
    {
        var spacing = GameSettings.Instance!.GameplaySettings.UnitsPerNode;
        var length = PlannedCourse?.Length ?? 0;
        var (count, range) = (length > 0 ? (int)(length / spacing) + 1 : 0, _engine.ReturnEnergyRange());
        var labelStride = (int)MathF.Ceiling(CostLabelSpacing * _worldCameraController.UnitsPerPixel / spacing);
        for (var i = 0; i < count; i++)
        {
            if (i == _distanceMarkers.Count) _distanceMarkers.Add(_energyCostMarkerPrefab.InstantiateOnMap(Transform));
            var distance = spacing * i;
            // The first would cover the town, the last the total.
            var hasLabel = i > 0 && i % labelStride == 0 && distance < length - spacing * labelStride / 2;
            _distanceMarkers[i].Initialize(_engine.ReturnEnergyCost(distance), _planningCourse.ReturnPosition(distance),
                inRange: distance < range, hasLabel);
        }
        for (var i = count; i < _distanceMarkers.Count; i++) _distanceMarkers[i].SceneObject.SetActive(false);
    }
}

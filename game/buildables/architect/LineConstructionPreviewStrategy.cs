namespace WrackleGame;

/// <summary>
/// Carries a walkway. The lifted one is gone at once; what is carried is the right to lay one line for nothing.
/// </summary>
public sealed class LineConstructionPreviewStrategy : LineConstructionCursorProperties, IMoveBuildablePreviewStrategy
{
    BuildableProperties _pontonProperties = null!;
    Hookable? _nextWaypoint;

    public IPlaceable Placeable => _pontonProperties;
    public bool CanPlace { get; private set; }

    protected override bool IsPaidFor => true;

    /// <param name="buildable">A walkway, a dead end's pontoon, or the template of a pontoon out of the store.</param>
    public IMoveBuildablePreviewStrategy Activate(Buildable buildable)
    {
        _pontonProperties = GetWalkwayPontonProperties(buildable);
        if (buildable.SceneObject.IsInPlay) Lift(buildable);
        _segments = [.. ((LineConstructionCursorProperties)_pontonProperties.PlacementCursorProperties!).Segments];
        Initialize(_pontonProperties.Prefab, -1);
        CreatePreviews();
        return this;
    }

    public void UpdateConstructionPreview() => CanPlace = UpdatePreview();

    public bool MoveBuildable()
    {
        if (Step == Iteration.LinePreview) return PlaceLine(out _nextWaypoint);
        BeginLine();
        return false;
    }

    public void StoreBuildable(bool toggleCategory) =>
        Community.PlayerCommunity!.AddStoredBuildable(_pontonProperties, _pontonProperties.Prefab, toggleCategory);

    public void ContinuousBuilding()
    {
        if (_nextWaypoint.Exists() && ContinuousBuilding(_nextWaypoint, useWaypointPosition: true)) BeginLine();
    }

    public void Remove() => RemovePreviews();

    static BuildableProperties GetWalkwayPontonProperties(Buildable buildable)
    {
        var walkway = buildable.ReturnExtendable<WalkwayPonton>() is { NeighbouringWalkwaySegments: [var only] }
            ? only.Buildable
            : buildable;
        return walkway.Properties is WalkwaySegmentProperties segment ? segment.WalkwayPontonProperties : buildable.Properties;
    }

    static void Lift(Buildable buildable)
    {
        if (buildable.TryReturnBuildableExtendable<WalkwayPonton>(out var ponton)) ponton.RemoveAttachedWalkwaySegment();
        else
        {
            buildable.Deactivate();
            buildable.Remove();
        }
    }
}

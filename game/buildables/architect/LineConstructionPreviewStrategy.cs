namespace WrackleGame;

/// <summary>
/// Carries a walkway. The lifted one is gone at once; what is carried is the right to lay one line for nothing.
/// </summary>
public sealed class LineConstructionPreviewStrategy : LineConstructionCursorProperties, IMoveBuildablePreviewStrategy
{
    BuildableProperties _pontonProperties = null!;
    WalkwaySegment? _laid;

    public IPlaceable Placeable => _pontonProperties;
    public bool CanPlace { get; private set; }

    protected override bool IsPaidFor => true;

    /// <param name="buildable">A walkway, a dead end's pontoon, or the template of a pontoon out of the store.</param>
    public IMoveBuildablePreviewStrategy Activate(Buildable buildable)
    {
        var walkway = ReturnWalkway(buildable);
        _pontonProperties = (walkway.Properties as WalkwaySegmentProperties)?.WalkwayPontonProperties ?? buildable.Properties;
        if (buildable.SceneObject.IsInPlay)
        {
            Community.PlayerCommunity!.LiftPiece(_pontonProperties, walkway.CustomName);
            Lift(buildable);
        }
        _segments = [.. ((LineConstructionCursorProperties)_pontonProperties.PlacementCursorProperties!).Segments];
        Initialize(_pontonProperties.Prefab, -1);
        CreatePreviews();
        return this;
    }

    public void UpdateConstructionPreview() => CanPlace = UpdatePreview();

    public bool MoveBuildable()
    {
        if (Step == Iteration.StartPreview)
        {
            BeginLine();
            return false;
        }
        if (!PlaceLine(out _laid)) return false;
        if (Community.PlayerCommunity!.PutDownPiece(_pontonProperties) is { } name) _laid.Buildable.Name = name;
        return true;
    }

    public void StoreBuildable(bool toggleCategory) =>
        Community.PlayerCommunity!.AddStoredBuildable(_pontonProperties, _pontonProperties.Prefab, toggleCategory);

    public void ContinuousBuilding()
    {
        if (_laid.Exists() && ContinuousBuilding(_laid.EndHookable!, useWaypointPosition: true)) BeginLine();
    }

    public void Remove() => RemovePreviews();

    static Buildable ReturnWalkway(Buildable buildable) =>
        buildable.ReturnExtendable<WalkwayPonton>() is { NeighbouringWalkwaySegments: [var only] } ? only.Buildable : buildable;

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

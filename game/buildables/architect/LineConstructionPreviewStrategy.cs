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

    static Community Town => Community.PlayerCommunity!;

    /// <summary>A walkway may be laid anew in another length, so that the names of all wait under one.</summary>
    BuildableProperties WalkwayKind => BuildableOf(_segments[0]).Properties;

    /// <param name="buildable">A walkway, a dead end's pontoon, or the template of a pontoon out of the store.</param>
    public IMoveBuildablePreviewStrategy Activate(Buildable buildable)
    {
        var walkway = ReturnWalkway(buildable);
        _pontonProperties = (walkway.Properties as WalkwaySegmentProperties)?.WalkwayPontonProperties ?? buildable.Properties;
        _segments = [.. ((LineConstructionCursorProperties)_pontonProperties.PlacementCursorProperties!).Segments];
        if (buildable.SceneObject.IsInPlay)
        {
            Town.LiftPiece(_pontonProperties, ReturnPontoons(walkway).FirstOrDefault().OrNull()?.CustomName);
            Town.LiftPiece(WalkwayKind, walkway.CustomName);
            Lift(buildable);
        }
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
        if (Town.PutDownPiece(WalkwayKind) is { } name) _laid.Buildable.Name = name;
        if (Town.PutDownPiece(_pontonProperties) is { } pontoonName)
            foreach (var pontoon in ReturnPontoons(_laid.Buildable)) pontoon.Name = pontoonName;
        return true;
    }

    public void StoreBuildable(bool toggleCategory) =>
        Town.AddStoredBuildable(_pontonProperties, _pontonProperties.Prefab, toggleCategory);

    public void ContinuousBuilding()
    {
        if (_laid.Exists() && ContinuousBuilding(_laid.EndHookable!, useWaypointPosition: true)) BeginLine();
    }

    public void Remove() => RemovePreviews();

    static Buildable ReturnWalkway(Buildable buildable) =>
        buildable.ReturnExtendable<WalkwayPonton>() is { NeighbouringWalkwaySegments: [var only] } ? only.Buildable : buildable;

    /// <summary>Those that come and go with the walkway: nothing else holds them.</summary>
    static IEnumerable<Buildable> ReturnPontoons(Buildable walkway) =>
        walkway.ReturnExtendable<Construction>()!.NeighbourConstructions.Select(neighbour => neighbour.Buildable)
            .Where(end => end.ReturnExtendable<WalkwayPonton>() is { Construction.NeighbourConstructions.Count: 1 });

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

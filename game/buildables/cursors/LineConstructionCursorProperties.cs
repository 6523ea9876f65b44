using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The tool that lays walkways: one click on an edge of the town, one where the line shall end; or one stroke from here to there.
/// A free end gets a pontoon, which is the building that this tool is initialised with.
/// </summary>
public partial class LineConstructionCursorProperties : ConstructionCursorProperties
{
    public enum Iteration { StartPreview, LinePreview }

    /// <summary>Whoever lets go so near to where the line began has clicked, and has yet to choose its end.</summary>
    const float ClickDrift = 2;

    /// <summary>What the town must have in store for the shortest line.</summary>
    [Authored] CountedItemProperty[] _requiredResources = [];
    /// <summary>A line is made of the one nearest to its length, stretched to fit.</summary>
    [Authored] protected WalkwaySegment[] _segments = [];
    /// <summary>Degrees off straight: below the first the line snaps straight, the second is the most it turns.</summary>
    [Authored] RangedFloat _angleLimit = new(10, 45);
    /// <summary>From the start to the far side of the pontoon.</summary>
    [Authored] int _minimumLength = 1;
    /// <summary>Half the pontoon's length.</summary>
    [Authored] int _waypointSize = 1;
    [Authored] SoundEvent? _increaseLengthEvent, _decreaseLengthEvent, _hookEvent;

    ConstructionPreview? _segmentPreview, _startWaypointPreview, _endWaypointPreview;
    WalkwaySegment? _currentSegment;
    Vector2 _startPosition, _endPosition;
    /// <summary>Where the button that is still held began the line.</summary>
    Vector3? _pressedAt;

    /// <summary>The tool stays in hand anyway, and begins elsewhere unless the key is held.</summary>
    protected override CtlmapAction KeepBuilding { get; } =
        new(CtlmapConsts.Action.Continuous_Building, new("Hint_ContinueLine"));

    public IReadOnlyList<WalkwaySegment> Segments => _segments;

    public Iteration Step { get; private set; }

    /// <summary>None while the tool isn't in hand.</summary>
    public ConstructionPreview? StartPreview => _startWaypointPreview;

    /// <summary>None until the start is chosen.</summary>
    public ConstructionPreview? SegmentPreview => _segmentPreview;

    /// <summary>The line costs nothing and stands at once.</summary>
    protected virtual bool IsPaidFor => false;

    protected override PlacementFault NoRoomFault => PlacementFault.NoStart;

    int MaximumLength => _segments.Max(segment => segment.Length) + 2 * _waypointSize;

    int MinimumLength => _segments.Length > 1 ? _minimumLength : MaximumLength;

    float WantedLength => Vector2.Distance(_startPosition, _endPosition);

    Vector2 LineDirection => (_endPosition - _startPosition).Direction();

    public override CountedItemProperty[] ReturnRequiredResources(BuildableProperties buildableProperties) => _requiredResources;

    public override void Activate()
    {
        base.Activate();
        if (!_buildable.Exists()) return;
        CreatePreviews();
        ShowCost();
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (_startWaypointPreview is null) return;
        // What the line starts on may be salvaged while the player is still aiming.
        if (Step == Iteration.LinePreview && !Hookable.IsHookable(_startWaypointPreview.Hookable.OrNull()?.Buildable))
            CancelIteration();
        var isReady = UpdatePreview();
        if (Step == Iteration.StartPreview && isReady && !WrackleInputManager.IsPointerOverUI && Interact.GetButtonDown())
        {
            BeginLine();
            _pressedAt = CursorManager.BuildingPosition;
        }
        if (IsEndOfClick()) return;
        if (GetInteract(isReady) && Iterate()) cursor.Deactivate(cancelled: false);
    }

    /// <summary>Cancelling goes back one step at a time.</summary>
    public override bool TryToDeactivate(CursorManager cursor)
    {
        if (!GetCancel() || !CancelIteration()) return false;
        cursor.Deactivate(cancelled: true);
        return true;
    }

    public override void DeactivateImmediately()
    {
        base.DeactivateImmediately();
        RemovePreviews();
    }

    /// <summary>Goes back to choosing a start; true when there was no step to go back.</summary>
    public bool CancelIteration()
    {
        if (Step == Iteration.StartPreview) return true;
        Reset();
        _startWaypointPreview!.Enable();
        ReplaceEndPreview();
        ShowCost();
        return false;
    }

    public void Reset()
    {
        (Step, _pressedAt) = (Iteration.StartPreview, null);
        RemoveConstructionPreview(ref _segmentPreview);
        _currentSegment = null;
    }

    /// <summary>Gives an end of a walkway a pontoon in place of what it hung on.</summary>
    public void CreatePontonForSegment(WalkwaySegment segment, Buildable pontonPrefab, bool hookToEnd)
    {
        var position = hookToEnd ? segment.EndPosition : segment.StartPosition;
        var ponton = Buildable.Place(pontonPrefab, position, segment.Transform.Rotation, pontonPrefab.VisualIndex, true)
            .ReturnExtendable<Hookable>()!;
        ponton.Construction.LinkNeighbour(segment.Construction);
        var inset = (segment.EndPosition - segment.StartPosition).Direction() * _waypointSize;
        if (hookToEnd) segment.SetEndHookable(ponton, -inset);
        else segment.SetStartHookable(ponton, inset);
    }

    protected void CreatePreviews()
    {
        // A scene that ended with the tool in hand took the previews with it.
        (Step, _segmentPreview, _currentSegment) = (Iteration.StartPreview, null, null);
        _startWaypointPreview = CreateConstructionVisual(_buildable, _visualIndex);
        _endWaypointPreview = CreateConstructionVisual(_buildable, _visualIndex);
        _endWaypointPreview.Disable();
        UpdateStartPreview();
    }

    protected void RemovePreviews()
    {
        Reset();
        RemoveConstructionPreview(ref _startWaypointPreview);
        RemoveConstructionPreview(ref _endWaypointPreview);
    }

    /// <summary>True when a click would choose the start, or build the line.</summary>
    protected bool UpdatePreview() => Step == Iteration.StartPreview ? UpdateStartPreview() : UpdateLinePreview(SnapsToGrid);

    protected void BeginLine()
    {
        Step = Iteration.LinePreview;
        _startWaypointPreview!.Disable();
        AudioManager.PlayOneShot(_hookEvent, _startWaypointPreview.Transform);
        UpdateLinePreview(SnapsToGrid);
    }

    /// <summary>Builds the previewed line; false, with nothing changed, when the town can't pay for it or tow it.</summary>
    protected bool PlaceLine([NotNullWhen(true)] out WalkwaySegment? segment)
    {
        segment = null;
        var template = _currentSegment!;
        if (!TownCanTake(template)) return false;
        var (start, end) = (_startWaypointPreview!.Hookable!, _endWaypointPreview!);
        var waypoint = end.IsHooked
            ? end.Hookable!
            : Buildable.Place(_buildable, end.Transform.Position, end.Transform.Rotation, end.VisualIndex, instantPlacement: true)
                .ReturnExtendable<Hookable>()!;

        var building = InstantiateSegment(template);
        segment = building.ReturnExtendable<WalkwaySegment>()!;
        segment.InitializeSegment(_startPosition.Vector3TopDown(0), _endPosition.Vector3TopDown(0),
            start, waypoint, WantedLength);
        segment.UpdateScale();
        segment.Construction.LinkNeighbour(start.Construction);
        segment.Construction.LinkNeighbour(waypoint.Construction);
        if (IsPaidFor) building.FinishBuilding();
        else building.StartBuilding();
        return true;
    }

    /// <summary>Starts the next line on the far side of the waypoint.</summary>
    protected bool ContinuousBuilding(Hookable waypoint, bool useWaypointPosition)
    {
        var center = useWaypointPosition ? waypoint.Transform.Position : _endWaypointPreview!.Transform.Position;
        var point = center.Leveled() + LineDirection.Vector3TopDown(0) * _waypointSize;
        if (!waypoint.TryToHookPoint(point, float.MaxValue, out var hook)) return false;
        _startWaypointPreview!.SetHook(waypoint, hook);
        _startPosition = hook.Projection.Vector2TopDown();
        BuildingGrid.SetPlacement(point, hook);
        ReplaceEndPreview();
        return true;
    }

    bool IsEndOfClick()
    {
        if (_pressedAt is not { } place || !Interact.GetButtonUp()) return false;
        _pressedAt = null;
        return place.IsInRange(CursorManager.BuildingPosition, ClickDrift);
    }

    bool UpdateStartPreview() => UpdatePreviewPlacingConstruction(
        _startWaypointPreview!, out _startPosition, MaximumLength / 2, MaximumLength / 2,
        _buildable.Properties.FindRefusal(_requiredResources));

    /// <summary>What a click does; true when the tool is to be put away.</summary>
    bool Iterate()
    {
        if (Step == Iteration.StartPreview)
        {
            BeginLine();
            return false;
        }
        if (!TryToSpawnResources() || !PlaceLine(out var laid)) return true;
        CursorManager.TellDone();
        if (CtlmapActions.IsContinuousBuilding()) return !ContinuousBuilding(laid.EndHookable!, useWaypointPosition: false);
        CancelIteration();
        return false;
    }

    bool TryToSpawnResources() =>
        BuildingDevTools.TryAutoSpawnResources(_buildable.Properties.RequiredResources)
        && BuildingDevTools.TryAutoSpawnResources(BuildableOf(_currentSegment!).Properties.RequiredResources);

    bool TownCanTake(WalkwaySegment template) =>
        Community.PlayerCommunity is { } town
        && BuildableOf(template).Properties.ReturnCanBePlaced(town, checkResources: !IsPaidFor)
        && _buildable.Properties.ReturnCanBePlaced(town, checkResources: !IsPaidFor);

    Buildable InstantiateSegment(WalkwaySegment template)
    {
        var preview = _segmentPreview!;
        var (width, half) = (template.Width, WantedLength / 2);
        var building = InstantiateAndInitializeBuildable(
            BuildableOf(template), preview.Transform.Position, Math3d.FlattenQuaternion(preview.Transform.Rotation),
            preview.VisualIndex, [new(width, -half), new(-width, -half), new(-width, half), new(width, half)]);
        building.BuoyantTransform.Position = preview.Transform.Position;
        building.BuoyantTransform.Rotation = preview.Transform.Rotation;
        return building;
    }

    /// <summary>The next pontoon gets a look of its own.</summary>
    void ReplaceEndPreview()
    {
        RemoveConstructionPreview(ref _endWaypointPreview);
        _visualIndex = _buildable.ReturnVisualIndex(-1);
        _endWaypointPreview = CreateConstructionVisual(_buildable, _visualIndex);
        _endWaypointPreview.Disable();
    }

    protected static Buildable BuildableOf(WalkwaySegment template) => template.Get<Buildable>()!;
}

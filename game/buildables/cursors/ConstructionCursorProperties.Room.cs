namespace WrackleGame;

// Telling a place that won't do from a town where no place would, and pointing out one that will.
public abstract partial class ConstructionCursorProperties
{
    /// <summary>Lies on the water where there is room, while the preview is somewhere else.</summary>
    [Authored(Default = "free_place")] VisualBoundary _freePlacePrefab = null!;

    readonly WaysOut _waysOut = new();
    VisualBoundary? _freePlace;
    (Vector3 Position, Quaternion Rotation)? _room;
    bool _isRoomBeyondCables, _fitsSomewhere;
    ((int Outlines, int Decks) Town, int WaysOut) _roomSearchedAmong;

    /// <summary>What the player reads while there is no place to point out.</summary>
    protected virtual PlacementFault NoRoomFault => _fitsSomewhere ? PlacementFault.NoSafeRoom : PlacementFault.NoRoom;

    /// <summary>The one that comes with the building.</summary>
    [OnlyAlive] protected virtual MooringPoint? Berth => _buildable.Get<MooringPoint>();

    /// <summary>A jetty or a deck: for these the ends of walkways are kept free.</summary>
    bool IsWayOut => Berth.Exists() || _buildable.Get<Hookable>().Exists();

    /// <summary>
    /// Of the free places one of the best is shown. A harmful one shuts in a boat and never is. A bad one is the last edge.
    /// </summary>
    protected enum PlaceWorth { Harmful, Bad, Poor, Fair, Good }

    /// <summary>What the place is worth where the preview lies.</summary>
    protected virtual PlaceWorth Judge(ConstructionPreview preview) => FindConcern(preview) switch
    {
        PlacementFault.None => IsSafeAllOver(preview) ? PlaceWorth.Good : PlaceWorth.Fair,
        PlacementFault.ClosesBerth or PlacementFault.ClosedInBerth => PlaceWorth.Harmful,
        PlacementFault.LastEdge =>
            ClosesBerth(preview.Polygon) || IsClosedInBerth(preview) ? PlaceWorth.Harmful : PlaceWorth.Bad,
        _ => PlaceWorth.Poor,
    };

    /// <summary>
    /// A click beside the middle of the place moves the building along the edge or round its corner, and that is no worse.
    /// </summary>
    bool IsSafeAllOver(ConstructionPreview preview)
    {
        var placement = ReturnPlacementOf(preview);
        var isSafe = preview.OutlineCorners.ConvertAll(corner => corner.Position).TrueForAll(IsSafeAt);
        placement.ApplyTo(preview);
        return isSafe;

        bool IsSafeAt(Vector3 pointer)
        {
            placement.ApplyTo(preview);
            UpdateTransform(preview, pointer, out _, gridSnapping: true);
            return preview.FindFault(needsHook: true, checkFreeformBlockers: false, out _) != PlacementFault.None
                || FindConcern(preview) == PlacementFault.None;
        }
    }

    /// <summary>The building may stand there all the same: the player is only warned.</summary>
    PlacementFault FindConcern(ConstructionPreview preview) =>
        _waysOut.AreClosedBy(preview) ? PlacementFault.LastEdge
        : ClosesBerth(preview.Polygon) ? PlacementFault.ClosesBerth
        : IsClosedInBerth(preview) ? PlacementFault.ClosedInBerth
        : CablePlan.FindConcern(preview.Visual);

    bool IsClosedInBerth(ConstructionPreview preview) => Berth is { } berth && berth.WouldBeClosedInAt(preview);

    /// <summary>A berth that is open now would no longer have a way to the open sea.</summary>
    protected static bool ClosesBerth(params Polygon[] outlines) =>
        Berths.Any(berth => berth.WouldBeClosedInBy(outlines));

    static IEnumerable<MooringPoint> Berths => Community.PlayerCommunity?.ReturnAllMooringPoints(onlyAvailable: false) ?? [];

    /// <summary>Without the grid a gap may do that lies between the points searched here.</summary>
    static bool IsLooking(PlacementFault fault) =>
        SnapsToGrid && fault is PlacementFault.Obstructed or PlacementFault.NotDocked or PlacementFault.RoomBeyondCables;

    /// <summary>
    /// Who looks at a far ruin sees no edge that would take the preview: he is brought to a place for it. With a mouse he goes
    /// there himself, and the view doesn't slide away under it.
    /// </summary>
    protected void AimInTown(ConstructionPreview preview)
    {
        if (!WrackleInputManager.IsJoystick && !WrackleInputManager.IsTouch || Hookable.Hookables.Exists(IsInSight)) return;
        FindRoom(preview);
        preview.Transform.Position = _room?.Position ?? Construction.TownheartPosition;
        CursorManager.AimAt(preview.Transform, goesThere: true);

        static bool IsInSight(Hookable deck) => deck.Exists() && deck.CanHookConstruction() && deck.Edges.Any(
            edge => CursorManager.IsInSight(edge.StartPoint, out _) || CursorManager.IsInSight(edge.Center, out _));
    }

    PlacementFault ReturnReason(ConstructionPreview preview)
    {
        if (!IsLooking(preview.Fault)) return preview.Fault;
        FindRoom(preview);
        return _room is null ? NoRoomFault
            : _isRoomBeyondCables && preview.Fault == PlacementFault.NotDocked ? PlacementFault.RoomBeyondCables
            : preview.Fault;
    }

    void PointOutRoom(PlacementFault fault)
    {
        if (!IsLooking(fault) || _room is not { } room)
        {
            _freePlace.OrNull()?.DisplayObject(false);
            return;
        }
        if (!_freePlace.Exists())
        {
            var corners = _buildable.Properties.Outline;
            _freePlace = _freePlacePrefab.Instantiate();
            _freePlace.SetSize(corners.Max(corner => corner.X), corners.Max(corner => corner.Y));
        }
        _freePlace.Transform.SetLocalPose(room.Position, room.Rotation);
        _freePlace.DisplayObject(true);
    }

    void RemoveFreePlace()
    {
        _freePlace.OrNull()?.SceneObject.Destroy();
        _freePlace = null;
    }

    void FindRoom(ConstructionPreview preview)
    {
        // After a building was placed, the boats' ways out are only known some frames later.
        var among = (WaysOut.CountTown(), Berths.Sum(berth => berth.WaysSearched));
        if (among == _roomSearchedAmong) return;
        var placement = ReturnPlacementOf(preview);
        (_room, _fitsSomewhere, _roomSearchedAmong) = (null, false, among);
        var best = PlaceWorth.Harmful;
        foreach (var place in ReturnPlacesOnEdges())
        {
            place.ApplyTo(preview);
            if (preview.FindFault(needsHook: true, checkFreeformBlockers: false, out _) != PlacementFault.None) continue;
            _fitsSomewhere = true;
            var worth = Judge(preview);
            if (worth > best)
            {
                (_room, best) = ((preview.Transform.Position, preview.Transform.Rotation), worth);
                _isRoomBeyondCables = CablePlan.FindConcern(preview.Visual) != PlacementFault.None;
            }
            if (best == PlaceWorth.Good) break;
        }
        placement.ApplyTo(preview);
    }

    /// <summary>
    /// From the newest deck back: the old ones are the likeliest to be full. The ends of walkways come last, for there the town
    /// grows on.
    /// </summary>
    IEnumerable<Placement> ReturnPlacesOnEdges() =>
        from deck in Enumerable.Reverse(Hookable.Hookables)
        where deck.Exists() && deck.CanHookConstruction()
        orderby deck.RotateAroundHook && !IsWayOut
        from edge in deck.Edges
        from point in edge.GridPoints
        select ReturnPlacementAt(deck, new(edge, point, 0, 0), point);
}

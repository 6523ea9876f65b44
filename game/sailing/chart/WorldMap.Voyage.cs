using System.Collections;

namespace WrackleGame;

// A save that is made while the chart is open holds the town where it set out, but with the energy spent.
public sealed partial class WorldMap
{
    /// <summary>
    /// How far the town could come if the chart closed, where its piece is, and where it is bound for; all from where the town
    /// set out. On the last tile, where no town can lie, the piece is kept only for as long as the story has business there.
    /// </summary>
    [Serializable]
    public sealed class VoyagePersistentData(
        Vector3 way, Quaternion rotation, float distance, Vector3 course,
        bool isTurnedBack, (Vector3 Way, Quaternion Rotation) piece)
    {
        readonly Vector3 _way = way, _piecesWay = piece.Way, _course = course;
        readonly Quaternion _rotation = rotation, _piecesRotation = piece.Rotation;
        readonly float _distance = distance;
        readonly bool _isTurnedBack = isTurnedBack;

        /// <summary>Where the town could lie last, while the town itself still lies where it set out.</summary>
        public (Vector3 Position, Quaternion Rotation, float Distance) ReturnHarbour(Vector3 start) =>
            (start + _way, _rotation, _distance);

        /// <summary>
        /// The chart opens again on the piece that has sailed ahead, and the town goes on with its course. Until it closes,
        /// drifters and boats are still at work round the place where the town set out.
        /// </summary>
        public IEnumerator Resume()
        {
            do yield return null;
            while (LoadingScreen.IsLoading);
            var isSound = _distance >= 0 && float.IsFinite(_distance + _way.LengthSquared()) && _rotation.Length().Near(1);
            if (!isSound || WorldMapManager.WorldMap is not { } map) yield break;
            var from = World.TownheartWorldPosition;
            if (!IsInWorld(from + _way)) yield break;
            var hasPiece = _piecesWay.Length() > 0 && _piecesRotation.Length().Near(1) && IsInWorld(from + _piecesWay);
            if (_isTurnedBack && !hasPiece)
            {
                // Whoever is out in a boat or swims hears of the move only once he has started.
                yield return null;
                MoveTown(from, from + _way, World.TownheartRotation, _rotation, _distance);
                NotificationHandler.AddNotification(map._turnedBackNotice, null);
                yield break;
            }
            map._interruptedVoyage = this;
            // Earlier saves have no piece except on the last tile.
            map._townheart.Teleport(from + (hasPiece ? _piecesWay : _way), hasPiece ? _piecesRotation : _rotation);
            if (_course.Length() is >= MapPath.ShortestWay and < float.PositiveInfinity) map.InterruptedCourse = from + _course;
            for (map.Open(); !map.IsOpen; map.Open()) yield return null;
        }
    }

    /// <summary>Where the planned course ends, from where the town lies.</summary>
    [Serializable]
    public sealed class PlannedCoursePersistentData(Vector3 way, LandmarkSpawner? landmark)
    {
        readonly Vector3 _way = way;
        readonly LandmarkSpawner.PersistentReference? _landmark = landmark?.GetPersistentReference();

        public void Restore()
        {
            var end = World.TownheartWorldPosition + _way;
            if (!IsInWorld(end) || WorldMapManager.WorldMap is not { } map) return;
            LandmarkSpawner? landmark = null;
            _landmark?.TryGet(out landmark);
            map.PlannedCourse = (end, landmark);
        }
    }

    /// <summary>Of the piece, when the chart could last be closed: the last tile has no town to return to.</summary>
    (Vector3 Position, Quaternion Rotation, float Distance) _lastHarbour;

    /// <summary>Of a loaded town, until the chart has opened on it.</summary>
    VoyagePersistentData? _interruptedVoyage;

    /// <summary>For a town that was saved farther on than it can be loaded.</summary>
    [Authored] NotificationProperties? _turnedBackNotice;

    /// <summary>None when the town is where its piece is, and stays there.</summary>
    public VoyagePersistentData? ReturnVoyagePersistentData()
    {
        if (_interruptedVoyage is not null) return _interruptedVoyage;
        if (!IsOpen || _lastHarbour.Distance == 0 && BoundFor is null && !IsOnEndTile) return null;
        var (harbour, heading, distance) = _lastHarbour;
        var course = BoundFor is { } goal ? goal - _startPosition : default;
        var hasArrived = GameManager.UIManager?.IsPanelOpen(PanelID.GameEnd) == true;
        var isPieceKept = !IsOnEndTile || StoryManager.MainQuest is not null && !hasArrived;
        var piece = isPieceKept
            ? (_townheartPhysics.Position - _startPosition, Quaternion.Normalize(_townheartPhysics.Rotation))
            : default;
        return new(ReturnWorldArrivalPosition(harbour) - _startPosition, Quaternion.Normalize(heading), distance, course,
            IsOnEndTile, piece);
    }

    public PlannedCoursePersistentData? ReturnPlannedCoursePersistentData() =>
        PlannedCourse is var (end, landmark) ? new(end - World.TownheartWorldPosition, landmark) : null;

    /// <summary>Where the town was bound for when it was saved. The chart's pointer takes up the course again.</summary>
    public Vector3? InterruptedCourse { get; set; }

    void UpdateLastHarbour()
    {
        var position = _townheartPhysics.Position;
        if (World.TryReturnTileContainingPositionX(out var tile, position.X) && !tile.IsEndTile)
            _lastHarbour = (position, _townheartPhysics.Rotation, _distanceMoved);
    }

    static bool IsInWorld(Vector3 position) => WorldManager.ReturnWorldBounds().Contains(position.Vector2TopDown());

    static void MoveTown(Vector3 from, Vector3 to, Quaternion fromRotation, Quaternion toRotation, float distance)
    {
        Community.PlayerCommunity!.StopNonInteractableProjects(to, GameplaySettings.ReturnInteractionRadius());
        MovementEvent.DispatchTownheartMove(from, to, fromRotation, toRotation, distance);
    }
}

using System.Collections;

namespace WrackleGame;

// A save that is made while the chart is open holds the town where it set out, but with the energy spent.
public sealed partial class WorldMap
{
    /// <summary>
    /// What the piece has sailed and the town not yet, and where it is bound for; both from where it set out. On the last tile,
    /// where no town can lie, also where the piece was, for as long as the story has business there.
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

        /// <summary>The loaded town makes the way, as if the chart had been closed, and goes on with its course.</summary>
        public IEnumerator Finish()
        {
            do yield return null;
            while (LoadingScreen.IsLoading);
            // Whoever is out in a boat or swims hears of the move only once he has started.
            yield return null;
            var isSound = _distance >= 0 && float.IsFinite(_distance + _way.LengthSquared()) && _rotation.Length().Near(1);
            if (!isSound || WorldMapManager.WorldMap is not { } map) yield break;
            var (from, heading) = (World.TownheartWorldPosition, World.TownheartRotation);
            if (!IsInWorld(from + _way)) yield break;
            MoveTown(from, from + _way, heading, _rotation, _distance);
            map._townheart.Teleport(World.TownheartWorldPosition, World.TownheartRotation);
            var isSailingOn = _course.Length() is >= MapPath.ShortestWay and < float.PositiveInfinity;
            if (_piecesWay.Length() > 0 && _piecesRotation.Length().Near(1) && IsInWorld(from + _piecesWay))
                map._townheart.Teleport(from + _piecesWay, _piecesRotation);
            else if (_isTurnedBack)
            {
                NotificationHandler.AddNotification(map._turnedBackNotice, null);
                yield break;
            }
            else if (!isSailingOn) yield break;
            if (isSailingOn) map.InterruptedCourse = from + _course;
            map.Open();
        }

        static bool IsInWorld(Vector3 position) => WorldManager.ReturnWorldBounds().Contains(position.Vector2TopDown());
    }

    /// <summary>Of the piece, when the chart could last be closed: the last tile has no town to return to.</summary>
    (Vector3 Position, Quaternion Rotation, float Distance) _lastHarbour;

    /// <summary>For a town that was saved farther on than it can be loaded.</summary>
    [Authored] NotificationProperties? _turnedBackNotice;

    /// <summary>None when the town is where its piece is, and stays there.</summary>
    public VoyagePersistentData? ReturnVoyagePersistentData()
    {
        if (!IsOpen || _lastHarbour.Distance == 0 && BoundFor is null && !IsOnEndTile) return null;
        var (harbour, heading, distance) = _lastHarbour;
        var course = BoundFor is { } goal ? goal - _startPosition : default;
        var hasArrived = GameManager.UIManager?.IsPanelOpen(PanelID.GameEnd) == true;
        var piece = IsOnEndTile && StoryManager.MainQuest is not null && !hasArrived
            ? (_townheartPhysics.Position - _startPosition, Quaternion.Normalize(_townheartPhysics.Rotation))
            : default;
        return new(ReturnWorldArrivalPosition(harbour) - _startPosition, Quaternion.Normalize(heading), distance, course,
            IsOnEndTile, piece);
    }

    /// <summary>Where the town was bound for when it was saved. The chart's pointer takes up the course again.</summary>
    public Vector3? InterruptedCourse { get; set; }

    void UpdateLastHarbour()
    {
        var position = _townheartPhysics.Position;
        if (World.TryReturnTileContainingPositionX(out var tile, position.X) && !tile.IsEndTile)
            _lastHarbour = (position, _townheartPhysics.Rotation, _distanceMoved);
    }

    static void MoveTown(Vector3 from, Vector3 to, Quaternion fromRotation, Quaternion toRotation, float distance)
    {
        Community.PlayerCommunity!.StopNonInteractableProjects(to, GameplaySettings.ReturnInteractionRadius());
        MovementEvent.DispatchTownheartMove(from, to, fromRotation, toRotation, distance);
    }
}

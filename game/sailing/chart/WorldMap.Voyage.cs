using System.Collections;

namespace WrackleGame;

// A town that is saved on the open chart still lies where it set out. It arrives when it is loaded.
public sealed partial class WorldMap
{
    /// <summary>From where the town set out to where its piece last could lie.</summary>
    [Serializable]
    public sealed class VoyagePersistentData(Vector3 way, Quaternion rotation)
    {
        readonly Vector3 _way = way;
        readonly Quaternion _rotation = rotation;

        public IEnumerator Arrive()
        {
            do yield return null;
            while (LoadingScreen.IsLoading);
            // Whoever is out in a boat or swims hears of the move only once he has started.
            yield return null;
            var from = World.TownheartWorldPosition;
            if (WorldManager.ReturnWorldBounds().Contains((from + _way).Vector2TopDown()))
                MoveTown(from, from + _way, World.TownheartRotation, _rotation, _way.Length());
        }
    }

    /// <summary>Of the piece, when the chart could last be closed: the last tile has no town to return to.</summary>
    (Vector3 Position, Quaternion Rotation) _lastHarbour;

    /// <summary>None when the town is where its piece is.</summary>
    public VoyagePersistentData? ReturnVoyagePersistentData() => IsOpen && HasTownMoved
        ? new(ReturnWorldArrivalPosition(_lastHarbour.Position) - _startPosition, Quaternion.Normalize(_lastHarbour.Rotation))
        : null;

    void UpdateLastHarbour()
    {
        var position = _townheartPhysics.Position;
        if (World.TryReturnTileContainingPositionX(out var tile, position.X) && !tile.IsEndTile)
            _lastHarbour = (position, _townheartPhysics.Rotation);
    }

    static void MoveTown(Vector3 from, Vector3 to, Quaternion fromRotation, Quaternion toRotation, float distance)
    {
        Community.PlayerCommunity!.StopNonInteractableProjects(to, GameplaySettings.ReturnInteractionRadius());
        MovementEvent.DispatchTownheartMove(from, to, fromRotation, toRotation, distance);
    }
}

using System.Collections;

namespace WrackleGame;

// A save that is made while the chart is open holds the town where it set out, but with the energy spent.
public sealed partial class WorldMap
{
    /// <summary>What the piece has sailed and the town not yet.</summary>
    [Serializable]
    public sealed class VoyagePersistentData(Vector3 way, Quaternion rotation, float distance)
    {
        readonly Vector3 _way = way;
        readonly Quaternion _rotation = rotation;
        readonly float _distance = distance;

        /// <summary>The loaded town makes the way, as if the chart had been closed.</summary>
        public IEnumerator Finish()
        {
            do yield return null;
            while (LoadingScreen.IsLoading);
            var isSound = _distance > 0 && float.IsFinite(_distance + _way.LengthSquared()) && _rotation.Length().Near(1);
            if (!isSound || WorldMapManager.WorldMap is not { } map) yield break;
            var (from, heading) = (World.TownheartWorldPosition, World.TownheartRotation);
            if (!WorldManager.ReturnWorldBounds().Contains((from + _way).Vector2TopDown())) yield break;
            MoveTown(from, from + _way, heading, _rotation, _distance);
            map._townheart.Teleport(World.TownheartWorldPosition, World.TownheartRotation);
        }
    }

    /// <summary>None when the town is where its piece is, and on the last tile, where the chart never closes.</summary>
    public VoyagePersistentData? ReturnVoyagePersistentData() => IsOpen && _distanceMoved > 0 && !IsOnEndTile
        ? new(ReturnWorldArrivalPosition() - _startPosition, Quaternion.Normalize(_townheartPhysics.Rotation), _distanceMoved)
        : null;

    static void MoveTown(Vector3 from, Vector3 to, Quaternion fromRotation, Quaternion toRotation, float distance)
    {
        Community.PlayerCommunity!.StopNonInteractableProjects(to, GameplaySettings.ReturnInteractionRadius());
        MovementEvent.DispatchTownheartMove(from, to, fromRotation, toRotation, distance);
    }
}

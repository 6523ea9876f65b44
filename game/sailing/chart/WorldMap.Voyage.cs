using System.Collections;

namespace WrackleGame;

// What is sailed on the open chart. The town makes all of that way at once when the chart closes, or when it is loaded.
public sealed partial class WorldMap
{
    /// <summary>The way from where the town set out to where its piece last could lie.</summary>
    [Serializable]
    public sealed class VoyagePersistentData(Vector3 way, Quaternion rotation, float paidBeyond)
    {
        readonly Vector3 _way = way;
        readonly Quaternion _rotation = rotation;
        readonly float _paidBeyond = paidBeyond;

        public IEnumerator Arrive()
        {
            do yield return null;
            while (LoadingScreen.IsLoading);
            // Whoever is out in a boat or swims hears of the move only once he has started.
            yield return null;
            var from = World.TownheartWorldPosition;
            if (!WorldManager.ReturnWorldBounds().Contains((from + _way).Vector2TopDown())) yield break;
            MoveTown(from, from + _way, World.TownheartRotation, _rotation, _way.Length());
            if (_paidBeyond > 0) ReturnEnergy();
        }

        void ReturnEnergy()
        {
            Community.PlayerCommunity!.Engine.OrNull()?.EnergyGrid?.FillStorageEnergy(_paidBeyond);
            NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.BackAtTheEdgeNotification, null);
        }
    }

    Vector3 _startPosition;
    Quaternion _startRotation;
    float _distanceMoved;

    /// <summary>
    /// Where the piece lay when the chart could last be closed, since the last tile has no town to return to, and the energy that
    /// it has paid to sail on from there.
    /// </summary>
    (Vector3 Position, Quaternion Rotation, float PaidBeyond) _lastHarbour;

    /// <summary>The town has sailed on the open chart, and its own view still shows the water that it has left.</summary>
    public bool HasLeftTownView => IsOpen && _distanceMoved > 0;

    /// <summary>
    /// The town lies elsewhere or otherwise: turning on the spot covers no distance, but it has turned all the same.
    /// </summary>
    bool HasTownMoved => _distanceMoved > 0 || Angles.Between(_startRotation, _townheartPhysics.Rotation) >= 0.01f;

    /// <summary>What a save keeps of the voyage on the open chart. None when the town is where its piece is.</summary>
    public VoyagePersistentData? ReturnVoyagePersistentData()
    {
        if (!IsOpen || !HasTownMoved) return null;
        var (position, rotation, paidBeyond) = _lastHarbour;
        return new(ReturnWorldArrivalPosition(position) - _startPosition, Quaternion.Normalize(rotation), paidBeyond);
    }

    void BeginVoyage()
    {
        (_startPosition, _startRotation) = (_townheart.Position, _townheart.Transform.Rotation);
        _lastHarbour = (_startPosition, _startRotation, 0);
        _distanceMoved = 0;
    }

    void EndVoyage()
    {
        try { CommitMove(); }
        catch (Exception error) { Log.Exception(error, this); }
        // The world may have refused the move.
        _townheart.Teleport(World.TownheartWorldPosition, World.TownheartRotation);
    }

    void CommitMove()
    {
        Pay(_townheartPhysics.TakeDistanceMoved());
        var (position, rotation) = (ReturnWorldArrivalPosition(_townheartPhysics.Position), _townheartPhysics.Rotation);
        if (HasTownMoved) MoveTown(_startPosition, position, _startRotation, rotation, _distanceMoved);
    }

    static void MoveTown(Vector3 from, Vector3 to, Quaternion fromRotation, Quaternion toRotation, float distance)
    {
        Community.PlayerCommunity!.StopNonInteractableProjects(to, GameplaySettings.ReturnInteractionRadius());
        MovementEvent.DispatchTownheartMove(from, to, fromRotation, toRotation, distance);
    }

    /// <summary>
    /// Where the town arrives. Beside an obstacle that is as far from the landmark itself as it lay from its piece.
    /// </summary>
    Vector3 ReturnWorldArrivalPosition(Vector3 piece)
    {
        var town = piece.Vector2TopDown();
        var nearest = Obstacles.OfType<LandmarkMapObstacle>().MinBy(obstacle => obstacle.Position.DistanceToSquared(town));
        if (nearest is null || !town.IsInRange(nearest.Position, GameplaySettings.ReturnSwimmingRadius()))
            return town.Vector3TopDown(0);
        var gap = Vector2.Distance(nearest.MapLandmark.ReturnClosestMapPosition(town), town);
        var shore = nearest.MapLandmark.ReturnClosestWorldPosition(town);
        return (shore + (town - shore).Direction() * gap).Vector3TopDown(0);
    }

    void Pay(float distance)
    {
        if (distance <= 0) return;
        var stored = _engine.StoredEnergy;
        if (!_engine.ConsumeEnergy(distance)) return;
        _lastHarbour.PaidBeyond += stored - _engine.StoredEnergy;
        _distanceMoved += distance;
        MovementEvent.DispatchMoved(_townheartPhysics.Position, distance);
    }

    void UpdateLastHarbour()
    {
        var position = _townheartPhysics.Position;
        if (World.TryReturnTileContainingPositionX(out var tile, position.X) && !tile.IsEndTile)
            _lastHarbour = (position, _townheartPhysics.Rotation, 0);
    }
}

namespace WrackleGame;

[Serializable]
public sealed class LandmarkSpawnerPersistentData(LandmarkSpawner spawner)
{
    readonly Vector3 _position = spawner.TilePosition.Vector3TopDown(0);
    readonly Quaternion _rotation = spawner.Rotation;
    readonly ScoutingState _scoutingState = spawner.ScoutingState;

    public void Restore(WorldTile worldTile)
    {
        var restored = new LandmarkSpawner(_position, _rotation);
        restored.SetScoutingState(_scoutingState);
        worldTile.AddLandmarkSpawner(restored);
    }

    public void PopulateReferences() { }

    public void RestoreReferences() { }
}

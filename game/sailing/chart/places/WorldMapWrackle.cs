namespace WrackleGame;

/// <summary>The piece of a patch of debris. It shrinks as the patch is fished out, and goes with the last of it.</summary>
public sealed class WorldMapWrackle : WorldMapPointOfInterest
{
    /// <summary>Carries the model, enlarged.</summary>
    [Authored] Transform _holder = null!;

    PointOfInterestSpawner _spawner = null!;
    VisualPrefab? _visual;

    public void Initialize(PointOfInterestSpawner spawner)
    {
        _spawner = spawner;
        SceneObject.Name = spawner.Properties.Name;
        // Turned by its place, not by the dice: it lies the same way after a load.
        var turn = Angles.FromEuler(0, (spawner.TilePosition.X + spawner.TilePosition.Y) * 37, 0);
        Transform.SetLocalPose(spawner.TilePosition.Vector3TopDown(0), turn);
        base.Initialize(spawner);
        spawner.OnSalvaged.Add(OnSalvage);
    }

    protected override void OnLateFrame()
    {
        if (!IsActive) return;
        Transform.LocalScale = WorldMapLandmark.Scale;
        if (_visual.Exists() || !_spawner.Properties.MapVisualPrefab.Exists()) return;
        _visual = _spawner.Properties.MapVisualPrefab.InstantiateOnMap(_holder);
        _visual.SetProgress(1);
        OnSalvage(_spawner);
    }

    public List<WrackleProperties> GetAllWrackleProperties() => _spawner.GetAllWrackleProperties();

    protected override void OnSpawnerUpdated(ISpawner spawner)
    {
        if (spawner.ScoutingState == ScoutingState.Scouted) Activate();
    }

    void OnSalvage(ISpawner salvaged)
    {
        var (left, kind) = (_spawner.ReturnSpawnerCount(), _spawner.Properties);
        var share = (float)left / Math.Max(1, kind.MapVisualCount);
        _visual.OrNull()?.Transform.LocalScale = new(kind.MapVisualMinimumScale + (1 - kind.MapVisualMinimumScale) * share);
        if (left == 0) SceneObject.Destroy();
    }
}

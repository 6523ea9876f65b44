namespace WrackleGame;

/// <summary>The piece of a patch of debris. It shrinks as the patch is fished out, and goes with the last of it.</summary>
public sealed class WorldMapWrackle : WorldMapPointOfInterest
{
    /// <summary>Kinds with a sign show that: from so high up a shoal's fish can't be told from flotsam.</summary>
    [Authored] SpriteRenderer _sign = null!;
    /// <summary>Carries the model of the other kinds, enlarged.</summary>
    [Authored] Transform _holder = null!;
    /// <summary>There are many patches: they grow less with the view's distance than landmarks do.</summary>
    [Authored] float _growth = 0.6f;

    PointOfInterestSpawner _spawner = null!;
    float _fullness = 1;
    bool _hasVisual;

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
        if (!_hasVisual) ShowVisual();
        var scale = MathF.Pow(WorldMapLandmark.Scale.X, _growth) * _fullness;
        if (scale != Transform.LocalScale.X) Transform.LocalScale = new(scale);
    }

    public List<WrackleProperties> GetAllWrackleProperties() => _spawner.GetAllWrackleProperties();

    protected override void OnSpawnerUpdated(ISpawner spawner)
    {
        if (spawner.ScoutingState == ScoutingState.Scouted) Activate();
    }

    void ShowVisual()
    {
        _hasVisual = true;
        if (_spawner.BearingIcon is { } icon) _sign.Sprite = icon;
        else _spawner.Properties.MapVisualPrefab.OrNull()?.InstantiateOnMap(_holder).SetProgress(1);
        OnSalvage(_spawner);
    }

    void OnSalvage(ISpawner salvaged)
    {
        var (left, kind) = (_spawner.ReturnSpawnerCount(), _spawner.Properties);
        _fullness = kind.MapVisualMinimumScale + (1 - kind.MapVisualMinimumScale) * left / Math.Max(1, kind.MapVisualCount);
        if (left == 0) SceneObject.Destroy();
    }
}

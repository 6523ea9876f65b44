namespace WrackleGame;

/// <summary>The piece of a patch of debris. It shrinks as the patch is fished out, and goes with the last of it.</summary>
public sealed class WorldMapWrackle : WorldMapPointOfInterest
{
    /// <summary>Decks that reach so far from the heart cover much of a patch.</summary>
    const float LargeTown = 40;

    /// <summary>Kinds with a sign show that: from so high up a shoal's fish can't be told from debris.</summary>
    [Authored] SpriteRenderer _sign = null!;
    /// <summary>Carries the model of the other kinds, enlarged.</summary>
    [Authored] Transform _holder = null!;
    /// <summary>There are many patches: they grow less with the view's distance than landmarks do.</summary>
    [Authored] float _growth = 0.45f;
    [Authored] float _signRadius = 22;

    PointOfInterestSpawner _spawner = null!;
    float _fullness = 1;
    bool _hasVisual;

    public void Initialize(PointOfInterestSpawner spawner)
    {
        _spawner = spawner;
        SceneObject.Name = spawner.Properties.Name;
        Transform.LocalPosition = spawner.TilePosition.Vector3TopDown(0);
        base.Initialize(spawner);
        spawner.OnSalvaged.Add(OnSalvage);
    }

    protected override void OnLateFrame()
    {
        if (!IsActive) return;
        if (!_hasVisual) ShowVisual();
        var scale = MathF.Pow(WorldMapLandmark.Scale.X, _growth) * _fullness;
        if (scale != Transform.LocalScale.X) Transform.LocalScale = new(scale);
        // Its sign lies flat, the right way up for whoever looks.
        var turn = WorldMapManager.WorldMap!.WorldCameraController.Transform.Rotation;
        if (turn != Transform.LocalRotation) Transform.LocalRotation = turn;
        KeepClearOfTown(scale);
    }

    public List<WrackleProperties> GetAllWrackleProperties() => _spawner.GetAllWrackleProperties();

    /// <summary>Whether its piece lies at that point of the chart.</summary>
    public bool Covers(Vector3 point) =>
        IsActive && Content.Position.IsInRangeXZ(point, _signRadius * Transform.LocalScale.X);

    /// <summary>
    /// How far off its middle the town lies best. A small one lies in the midst of it, where the ways are short; under a large
    /// one's decks nobody would reach it.
    /// </summary>
    public float Berth
    {
        get
        {
            var spread = _spawner.Properties.Radius;
            var decks = WorldMapManager.WorldMap!.Townheart.DeckRadius;
            return decks < LargeTown ? 0 : MathF.Min(decks + spread, GameplaySettings.ReturnSwimmingRadius() - spread);
        }
    }

    public override string NameAndNews => _spawner.Properties.Title.Text;

    /// <summary>Whether swimmers get to all of it from a town at that place, whose decks don't cover it.</summary>
    public override bool IsInReachFrom(Vector3 town)
    {
        var (distance, spread) = (town.DistanceToLeveled(_spawner.WorldPosition), _spawner.Properties.Radius);
        return distance >= Berth - spread && distance <= GameplaySettings.ReturnSwimmingRadius() - spread;
    }

    protected override void OnSpawnerUpdated(ISpawner spawner)
    {
        if (spawner.ScoutingState == ScoutingState.Scouted) Activate();
    }

    /// <summary>The town's piece would hide what the town lies on, so that looks out beside it.</summary>
    void KeepClearOfTown(float scale)
    {
        var (place, town) = (Transform.Position, WorldMapManager.WorldMap!.Townheart);
        var way = (place - town.Position).Leveled();
        var lacking = town.PieceRadius + _signRadius * scale - way.Length();
        var aside = way.Length() < 1 ? Transform.Right : way.Direction();
        var shown = lacking > 0 ? place + aside * lacking : place;
        if (!shown.Near(Content.Position)) Content.Position = shown;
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

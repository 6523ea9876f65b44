namespace WrackleGame;

/// <summary>The town's piece on the chart: a model of its heart on the outlines of all that it has built.</summary>
public sealed class WorldMapTownheart : Component
{
    public readonly record struct Visual(
        [field: Authored] BuildableProperties BuildableProperties, [field: Authored] Animator Animator);

    [Authored] Visual[] _visuals = [];
    /// <summary>Grows with the view's distance, as the landmarks do.</summary>
    [Authored] Transform _piece = null!;
    [Authored] float _pieceRadius = 24;
    [Authored] public Transform DirectionIndicator = null!;
    [Authored] WorldMapConstruction _worldMapConstruction = null!;
    [Authored] WorldMapRange _movementRange = null!;
    /// <summary>Shown once the world has its end, while the sky dome stands.</summary>
    [Authored] SceneObject _ozoneShield = null!;
    [Authored] TonalEventEmitter _tonalEventEmitter = null!;
    [Authored] SoundEvent? _engineAudio, _movingAudio;

    readonly Dictionary<Construction, WorldMapConstruction> _constructions = [];
    WorldMapTownheartPhycis2D _physics = null!;
    Visual _visual;

    static bool HasShield => WorldManager.HasEndTile
        && Community.PlayerCommunity!.Buildables.Exists(building => building.Get<OzoneShield>() is { IsWorking: true });

    public Vector3 Position => Transform.Position;

    /// <summary>On the chart, at the view's present distance.</summary>
    public float PieceRadius => _pieceRadius * _piece.LocalScale.X;

    /// <summary>From its heart to the end of its farthest deck.</summary>
    public float DeckRadius =>
        _constructions.Values.SelectMany(part => part.Polygon).Select(corner => corner.Length()).DefaultIfEmpty().Max();

    public bool Initialized { get; private set; }
    public bool IsMoving { get; private set; }

    /// <summary>Ever.</summary>
    public bool DidMove { get; private set; }

    public void Initialize(WorldMapTownheartPhycis2D physics)
    {
        (_physics, Initialized) = (physics, true);
        DidMove = GameManager.TimeManager!.Days.Any(day => day.Report.TravelledDistance > 0);
        var world = GameManager.WorldManager!.World!;
        Teleport(world.TownheartWorldPosition, world.TownheartRotation);
        GameEventDispatcher.AddListener(GameEventType.TownheartMoved, OnTownheartMoved);
    }

    protected override void OnEnabled()
    {
        var heart = Construction.Townheart.OrNull()?.Buildable.Properties;
        _visual = _visuals.FirstOrDefault(visual => visual.BuildableProperties == heart, _visuals[0]);
        foreach (var visual in _visuals) visual.Animator.SceneObject.SetActive(visual == _visual);
        UpdateFootprint();
        _tonalEventEmitter.StopAllAndPlay(_engineAudio);
    }

    protected override void OnLateFrame()
    {
        _movementRange.Initialize(Engine.ReturnRange());
        _piece.LocalScale = WorldMapLandmark.Scale;
        _visual.Animator.SetBool("IsMoving", IsMoving);
        _visual.Animator.SetBool("IsBatteryEmpty", Engine.IsCoolingDown || Engine.ReturnRange() == 0);
        // Drifters go on building behind the chart, and the last tile comes while it is open.
        if (_constructions.Count != Community.PlayerCommunity!.Constructions.Count
            || _ozoneShield.ActiveSelf != HasShield) UpdateFootprint();
    }

    protected override void OnDisabled() => _tonalEventEmitter.Stop();

    public void OnStartMove()
    {
        (IsMoving, DidMove) = (true, true);
        _tonalEventEmitter.StopAllAndPlay(_movingAudio);
    }

    public void OnEndMove()
    {
        IsMoving = false;
        _tonalEventEmitter.StopAllAndPlay(_engineAudio);
    }

    public void SetPositionAndRotation(Vector3 position, Quaternion rotation) => Transform.SetLocalPose(position, rotation);

    /// <summary>Takes the body along, at no cost and through whatever is in the way.</summary>
    public void Teleport(Vector3 position, Quaternion rotation)
    {
        _physics.SetPositionAndRotation(position, rotation);
        SetPositionAndRotation(position.Leveled(), rotation);
    }

    void OnTownheartMoved(GameEvent? gameEvent)
    {
        if (gameEvent is MovementEvent move) Teleport(move.PositionTo, move.RotationTo);
    }

    void UpdateFootprint()
    {
        var standing = Community.PlayerCommunity!.Constructions;
        foreach (var gone in _constructions.Keys.Except(standing).ToList())
            if (_constructions.Remove(gone, out var piece)) piece.SceneObject.Destroy();
        foreach (var construction in standing)
        {
            if (!_constructions.TryGetValue(construction, out var piece))
                _constructions[construction] = piece = _worldMapConstruction.InstantiateOnMap(Transform);
            piece.Initialize(construction);
        }
        _ozoneShield.SetActive(HasShield);
        _physics.SetFootprint(_constructions.Values, HasShield);
    }
}

namespace WrackleGame;

public sealed class MoveTownToLandmarkObjective : MoveTownToSpawnerObjective<LandmarkSpawner>
{
    public enum Mode { LandmarkProvider = 0, LandmarkVariable = 1 }

    /// <summary>With Reach it is enough that somebody of the town gets there: by boat if it has one, or else swimming.</summary>
    public enum RadiusMode { SwimmingRaduis = 0, BoatRadius = 1, ClampedCustomRadius = 2, Reach = 3 }

    [Authored] Mode _mode;

    /// <summary>Left out: any landmark.</summary>
    [Authored] LandmarkBehaviourProviderReference _specificLandmark;

    [Authored] int _landmarkVariable;

    /// <summary>Where a landmark of the kind is placed when there is none.</summary>
    [Authored] LandmarkPicker.Settings _landmarkPickerSettings = new();

    /// <summary>Completing an action of the same class at the target counts as having been there.</summary>
    [Authored] LandmarkAction[] _landmarkActionsThatCompleteObjective = [];

    [Authored] bool _logWarningIfLandmarkNotFound = true;
    [Authored] RadiusMode _radiusMode;

    /// <summary>Kept between the swimmers' reach and the boats'.</summary>
    [Authored] float _clampedCustomRadius;

    public MoveTownToLandmarkObjective() => _supportedDialogueTriggers.AddRange(LandmarkTalks.Moments);

    protected override float Radius
    {
        get
        {
            var rules = GameSettings.Instance!.GameplaySettings;
            return _radiusMode switch
            {
                RadiusMode.SwimmingRaduis => rules.SwimmingRadius,
                RadiusMode.BoatRadius => rules.InteractionRadius,
                _ => Math.Clamp(_clampedCustomRadius, rules.SwimmingRadius, rules.InteractionRadius),
            };
        }
    }

    protected override string TargetName => (Target ?? ReachedLandmark)?.Name ?? Kind?.Name ?? "Any";

    /// <summary>One that was in reach from the start, or before a load, never became a target.</summary>
    LandmarkSpawner? ReachedLandmark => _mode == Mode.LandmarkVariable && IsCompleted()
        ? Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable) : null;

    ILandmarkBehaviourProvider? Kind => _specificLandmark.TryGet(out var provider) ? provider : null;

    public override void Initialize()
    {
        base.Initialize();
        // The town may get its first boat where it lies.
        if (_radiusMode == RadiusMode.Reach) CompleteOn<GameEvent>(GameEventType.BuildableBuilt, _ => IsArrived());
    }

    public override void Uninitialize()
    {
        Target?.LandmarkBehaviour?.UpdatedEvent.Remove(OnLandmarkUpdated);
        base.Uninitialize();
    }

    public override string? GetParameterValue(string name) => name == "LANDMARK" ? TargetName : base.GetParameterValue(name);

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType)
    {
        if (LandmarkTalks.LandmarkOf(target, dialogueTriggerType) is not { } landmark) return false;
        return _mode == Mode.LandmarkVariable
            ? landmark == Target?.LandmarkBehaviour
            : Kind?.ReturnIsLandmarkBehaviour(landmark) ?? true;
    }

    protected override bool IsReached(LandmarkSpawner place, Vector3 town) => _radiusMode == RadiusMode.Reach
        ? place.LandmarkBehaviour is { } landmark && place.IsInReachFrom(town, landmark.Reach)
        : base.IsReached(place, town);

    protected override LandmarkSpawner? FindTarget(World world) => _mode == Mode.LandmarkVariable
        ? Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable)
        : world.GetNearestLandmarkOfType(Kind);

    protected override LandmarkSpawner? OnTargetMissing()
    {
        if (_mode == Mode.LandmarkProvider && Kind is { } kind && _landmarkPickerSettings.Spawn(out var placed, kind))
            return placed;
        if (_logWarningIfLandmarkNotFound)
            Log.Warning($"No valid landmark \"{_specificLandmark.Name}\" found for objective MoveTownToLandmarkObjective! "
                + "Will try again next time WorldMap is opened");
        return null;
    }

    protected override void OnTargetTaken(LandmarkSpawner target)
    {
        if (_landmarkActionsThatCompleteObjective.Length > 0) target.LandmarkBehaviour?.UpdatedEvent.AddOnce(OnLandmarkUpdated);
        AddBlockingSpawner(target);
    }

    void OnLandmarkUpdated(LandmarkBehaviour landmark, object updated)
    {
        if (updated is LandmarkAction { IsCompleted: true }
            && Array.Exists(_landmarkActionsThatCompleteObjective, action => action.GetType() == updated.GetType()))
            SetCompleted(true, true);
    }
}

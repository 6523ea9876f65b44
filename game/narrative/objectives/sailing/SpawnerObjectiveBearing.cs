using System.Numerics;

namespace WrackleGame;

/// <summary>Leads the player to an objective's target: a sign on the chart's compass, and a marker over the place.</summary>
public sealed class SpawnerObjectiveBearing : IWorldMapCompassBearingTarget
{
    [Authored] bool _enabled = true;

    /// <summary>How well the target is known from then on.</summary>
    [Authored] ScoutingState _scoutingState;

    /// <summary>In place of the target's own.</summary>
    [Authored] Sprite? _bearingIcon;

    [Authored] BearingFeatures _bearingFeatures = BearingFeatures.Compass | BearingFeatures.Marker;
    [Authored] bool _clearFogOfWar;

    /// <summary>Positions in the quest's list of objectives; the bearing waits until those are completed.</summary>
    [Authored] int[] _completedObjectivesCondition = [];

    IQuestObjective? _objective;
    ItemProperties? _wanted;

    public bool Enabled => _enabled;
    public bool Active { get; private set; }
    public ISpawner? Spawner { get; private set; }
    public Vector3 WorldPosition { get; private set; }
    public Sprite? BearingIcon { get; private set; }
    public BearingFeatures BearingFeatures => _bearingFeatures;
    public bool IsMarkedOnChart => Spawner is LandmarkSpawner;
    public Quest? Quest => _objective?.Quest;

    public string BearingName => $"\"{Quest?.Properties.QuestTitle.Text}\"\n{PlaceName}".TrimEnd();

    string? PlaceName => _wanted?.LocalizedName ?? (Spawner as LandmarkSpawner)?.BearingName;

    /// <param name="objective">The player is led for.</param>
    /// <param name="spawner">The place.</param>
    /// <param name="wanted">Of all that floats there.</param>
    public void Initialize(IQuestObjective objective, ISpawner spawner, ItemProperties? wanted = null)
    {
        // The marker over the former target has to go.
        if (spawner != Spawner) SetActive(false);
        (_objective, Spawner, _wanted) = (objective, spawner, wanted);
        (Active, WorldPosition) = (false, spawner.WorldPosition);
        BearingIcon = _bearingIcon ?? wanted?.InventorySprite ?? spawner.BearingIcon
            ?? LandmarkSettings.Instance.ReturnBearingIcon(BearingIconType.ExclamationMark);
    }

    public void Uninitialize()
    {
        SetActive(false);
        (_objective, Spawner) = (null, null);
    }

    public void SetActive(bool active)
    {
        if (!_enabled || Spawner is null || Active == active) return;
        Active = active;
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        if (active && !Activate()) GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        MapEvent.DispatchCompassBearingTargetUpdate(this);
    }

    public bool AreConditionsMet() => Array.TrueForAll(_completedObjectivesCondition, IsDone);

    public bool IsBearingActive() => Active && _objective?.IsCompleted() == false && AreConditionsMet();

    public bool IsBearingTo(WorldMapScoutingId scoutingId) => Spawner?.ScoutingId == scoutingId;

    public bool IsBearingTo(ISpawner spawner) => spawner == Spawner;

    bool Activate()
    {
        if (Spawner is null || !AreConditionsMet()) return false;
        Spawner.RaiseScoutingState(_scoutingState);
        if (_clearFogOfWar) Spawner.ClearFogOfWar();
        return true;
    }

    bool IsDone(int position) =>
        _objective?.Quest?.Objectives?.Objectives.ElementAtOrDefault(position) is not { } other
        || other == _objective || other.IsCompleted();

    void OnObjectiveUpdated(GameEvent? gameEvent)
    {
        if (!Activate()) return;
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        MapEvent.DispatchCompassBearingTargetUpdate(this);
    }
}

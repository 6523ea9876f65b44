namespace WrackleGame;

/// <summary>Have, or house, so many drifters or gulls.</summary>
public sealed class PopulationAchievement : AchievementBase
{
    [Authored] ActorType _actorType;
    /// <summary>For housed drifters, 0 means all of them.</summary>
    [Authored] int _requirement;
    [Authored] bool _requiresHouse;
    /// <summary>For drifters; left out, any home will do.</summary>
    [Authored] BuildableProperties[] _requiredHouseProperties = [];

    protected override void Initialize()
    {
        if (_requirement <= 0 && !_requiresHouse)
        {
            Log.Error($"PopulationAchievement '{this}' is not setup correctly and will therefore never be unlocked.");
            return;
        }
        switch (_actorType, _requiresHouse)
        {
            case (ActorType.Agent, false):
                Listeners.Add(GameEventType.AgentRescue, () => UnlockIf(Drifters.Count >= _requirement));
                break;
            case (ActorType.Agent, true):
                Listeners.Add(GameEventType.AgentHouseUpdated, OnAgentHouseUpdated);
                break;
            case (ActorType.Seagull, false):
                Listeners.Add(GameEventType.BirdRescue, () => UnlockIf(Birds.Count >= _requirement));
                break;
            case (ActorType.Seagull, true):
                Listeners.Add(GameEventType.BirdHouseUpdated, OnBirdHouseUpdated);
                break;
        }
    }

    void OnAgentHouseUpdated() => UnlockIf(Drifters.Count(IsWellHoused) >= (_requirement < 1 ? Drifters.Count : _requirement));

    void OnBirdHouseUpdated() => UnlockIf(Birds.Count(bird => bird.BirdHouse.Exists()) >= _requirement);

    bool IsWellHoused(Agent drifter)
    {
        if (drifter.ReservedHouse.OrNull() is not { } house) return false;
        return _requiredHouseProperties.Length == 0 || _requiredHouseProperties.Contains(house.Buildable.Properties);
    }
}

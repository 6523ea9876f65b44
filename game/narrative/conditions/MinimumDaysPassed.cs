namespace WrackleGame;

/// <summary>So many days have passed since something last happened. The first day of a run counts as one.</summary>
public sealed class MinimumDaysPassed : IScenarioTriggerableCondition
{
    public enum Event { RunStarted = 0, ActorSpawned = 1, ActorRescued = 2, RegionScouted = 32 }

    [Authored] int _minimumDays;
    [Authored] Event _event;
    [Authored] ActorType _actorType;

    int DayOfEvent => _event switch
    {
        Event.ActorSpawned => GameStatsManager.GetActorStat(_actorType, ActorStat.LastSpawnedDay),
        Event.ActorRescued => GameStatsManager.GetActorStat(_actorType, ActorStat.LastRescuedDay),
        Event.RegionScouted => StoryManager.LastRegionScoutedDay,
        _ => 0,
    };

    public bool IsMet() => TimeManager.DayCount - DayOfEvent >= _minimumDays;
}

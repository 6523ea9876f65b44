namespace WrackleGame;

/// <summary>One of the figures that a run keeps for drifters and for birds. Days count from 1; 0 means never.</summary>
public enum ActorStat
{
    SpawnedCount = 0,
    LastSpawnedDay = 1,
    RescuedCount = 2,
    LastRescuedDay = 3,
    DeathCount = 4,
}

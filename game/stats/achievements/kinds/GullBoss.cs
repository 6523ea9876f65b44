namespace WrackleGame;

/// <summary>House more gulls than drifters.</summary>
public sealed class GullBoss : AchievementBase
{
    protected override void Initialize()
    {
        Listeners.Add(GameEventType.AgentHouseUpdated, OnHouseUpdated);
        Listeners.Add(GameEventType.BirdHouseUpdated, OnHouseUpdated);
    }

    void OnHouseUpdated() =>
        UnlockIf(Birds.Count(bird => bird.BirdHouse.Exists()) > Drifters.Count(drifter => drifter.ReservedHouse.Exists()));
}

namespace WrackleGame;

/// <summary>Reach the end without a death.</summary>
public sealed class NoDrifterLeftBehind : AchievementBase
{
    // It is asked in the ending's scene, when the run's days are gone.
    static readonly PerProcess<bool> NoDrifterDied = new(() => false);

    public override void UnlockAchievement(PlayerProfile? playerProfile)
    {
        if (NoDrifterDied.Value) playerProfile?.UnlockAchievement(this);
        NoDrifterDied.Value = false;
    }

    protected override void Initialize()
    {
        NoDrifterDied.Value = !Days.Any(day => day.Report.HasActorDeath(ActorType.Agent));
        if (NoDrifterDied.Value) Listeners.Add(GameEventType.AgentDeath, OnDeath);
    }

    void OnDeath()
    {
        NoDrifterDied.Value = false;
        Uninitialize();
    }
}

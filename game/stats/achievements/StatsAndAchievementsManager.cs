namespace WrackleGame;

/// <summary>Lets the achievements watch for as long as the game scene runs.</summary>
public sealed class StatsAndAchievementsManager : SceneBehaviour
{
    [Authored] AchievementBase[] _achievements = [];

    public IReadOnlyList<AchievementBase> Achievements => _achievements;

    public void Initialize()
    {
        if (Session.Profile is not { } player) return;
        foreach (var achievement in _achievements) achievement.Initialize(player);
    }

    protected override void OnDestroyed()
    {
        foreach (var achievement in _achievements) achievement.Uninitialize();
    }
}

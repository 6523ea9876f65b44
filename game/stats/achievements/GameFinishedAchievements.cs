namespace WrackleGame;

/// <summary>Grants what is earned by reaching the end. The ending's scene calls it.</summary>
public sealed class GameFinishedAchievements : Component
{
    [Authored] AchievementBase[] _achievements = [];

    public void Trigger()
    {
        var profile = Session.Profile;
        foreach (var achievement in _achievements) achievement.UnlockAchievement(profile);
    }
}

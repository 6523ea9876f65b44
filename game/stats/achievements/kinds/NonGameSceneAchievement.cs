namespace WrackleGame;

/// <summary>Granted for reaching the end, when the game scene is gone.</summary>
public sealed class NonGameSceneAchievement : AchievementBase
{
    public override void UnlockAchievement(PlayerProfile? playerProfile) => playerProfile?.UnlockAchievement(this);

    protected override void Initialize() { }
}

namespace WrackleGame;

public abstract class AchievementBase : Asset
{
    [Authored] AchievementId _id;

    public AchievementId Id => _id;
}

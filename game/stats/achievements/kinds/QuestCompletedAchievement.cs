/*
 * Unlocks when the authored quest completes, or already at initialization if the story counts it
 * as completed by then.
 */
namespace WrackleGame;

public sealed class QuestCompletedAchievement : AchievementBase
{
    [Authored] QuestProperties _questProperties = null!;

    protected override void Initialize()
    {
        Listeners.Add<QuestEvent>(GameEventType.QuestCompleted, news => UnlockIf(news.Quest?.Properties == _questProperties));
        UnlockIf(StoryManager.IsQuestCompleted(_questProperties));
    }
}

/*
 * Asks at the end of each research whether the whole tech tree is unlocked.
 */
namespace WrackleGame;

public sealed class ResearchAllTechnologies : AchievementBase
{
    protected override void Initialize() =>
        Listeners.Add(GameEventType.ResearchFinished, () => UnlockIf(GameSettings.Instance!.TechTree.IsFullyUnlocked()));
}

/*
 * Compares the engine's town weight with the authored requirement whenever that weight is updated.
 */
namespace WrackleGame;

public sealed class TownWeightAchievement : AchievementBase
{
    [Authored] int _requirement;

    protected override void Initialize() =>
        Listeners.Add(GameEventType.TownWeightUpdated, () => UnlockIf(Engine.TownWeight >= _requirement));
}

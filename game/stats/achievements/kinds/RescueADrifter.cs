/*
 * Unlocks on an AgentRescue event, without looking at its data.
 */
namespace WrackleGame;

public sealed class RescueADrifter : AchievementBase
{
    protected override void Initialize() => Listeners.Add(GameEventType.AgentRescue, () => UnlockAchievement());
}

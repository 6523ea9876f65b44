/*
 * Completes on the next camera reset, or at once if the statistics know of an earlier one and the
 * objective accepts it.
 */
namespace WrackleGame;

public sealed class ResetCameraObjective : QuestObjectiveBase
{
    [Authored] bool _includePreviousReset;

    public override bool IsCompleted() =>
        base.IsCompleted() || (_includePreviousReset && GameManager.GameStatsManager.HasEverResetCamera);

    public override void Initialize()
    {
        if (!InitializeIsCompleted()) CompleteOn(GameEventType.CameraReset);
    }

    public override string GetNonLocalizedDescription() => "Reset Camera Position";
}

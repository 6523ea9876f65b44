/*
 * Completes when the world map is open, or closed if _needsOpen is false, either at once or on the
 * matching map event.
 */
namespace WrackleGame;

public sealed class OpenCloseWorldMapObjective : QuestObjectiveBase
{
    [Authored] bool _needsOpen = true;

    /// <summary>
    /// With _needsOpen false, every UI state other than Map counts as closed.
    /// </summary>
    public override bool IsCompleted() => base.IsCompleted() || _needsOpen == (UIManager.State == UIState.Map);

    public override void Initialize()
    {
        if (InitializeIsCompleted()) return;
        Listen(_needsOpen ? GameEventType.MapActivated : GameEventType.MapDeactivated, _ => SetCompleted(true, true));
    }

    public override string GetNonLocalizedDescription() => $"{(_needsOpen ? "Open" : "Close")} World Map";
}

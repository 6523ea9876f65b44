namespace WrackleGame;

/// <summary>Opens and closes the form when the player asks to report a bug. It stands above the form, which is hidden.</summary>
public sealed class FeedbackFormEventHandler : Component
{
    [Authored] FeedbackForm _feedbackFrom = null!;

    protected override void OnEnabled() => GameEventDispatcher.AddListener(SessionEventType.ReportBug, Toggle);

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(SessionEventType.ReportBug, Toggle);

    void Toggle(SessionEventType type, SessionEvent? sessionEvent) => _feedbackFrom.Toggle();
}

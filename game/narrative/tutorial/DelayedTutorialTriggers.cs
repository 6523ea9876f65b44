namespace WrackleGame;

/// <summary>Points to its topic after so many seconds.</summary>
public class DelayedTutorialTriggerAction : TutorialNotificationTriggerBase
{
    [Authored] float _delay;
    [Authored] bool _useUnscaledTime;

    float _delayTime;

    public override void Initialize(bool wasTriggered)
    {
        base.Initialize(wasTriggered);
        _delayTime = 0;
    }

    public override void Update()
    {
        _delayTime += _useUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;
        if (_delay <= _delayTime) Trigger();
    }
}

public sealed class BasicControlsTrigger : DelayedTutorialTriggerAction;

/// <summary>Who has found the buoy by himself is not told.</summary>
public sealed class SalvagingWrackleTrigger : DelayedTutorialTriggerAction
{
    public override void Update()
    {
        if (GameManager.CursorManager?.Properties?.DefaultCursor == CursorState.Salvage) WasTriggered = true;
        else base.Update();
    }
}

/// <summary>Counts only while the chart is open.</summary>
public sealed class MovingTheTownTrigger : DelayedTutorialTriggerAction
{
    public override void Update()
    {
        if (GameManager.UIManager?.WorldMapCanvas is { IsActiveAndEnabled: true }) base.Update();
    }
}

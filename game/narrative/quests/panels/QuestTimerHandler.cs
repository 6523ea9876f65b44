namespace WrackleGame;

/// <summary>The days left beside an objective with a limit. It only shows them: nothing fails when they run out.</summary>
public sealed class QuestTimerHandler : Component, ITextParameters
{
    [Authored] Label _timerValue = null!;
    [Authored] TermRef _text;

    int _remainingDaysCount;

    public bool IsActive() => SceneObject.ActiveSelf;

    /// <summary>A running timer keeps its count.</summary>
    public void SetActive(bool active, int remainingDaysCount)
    {
        if (active == IsActive()) return;
        SceneObject.SetActive(active);
        if (active)
        {
            GameEventDispatcher.AddListener(GameEventType.DayEnded, OnDayEnded);
            Show(remainingDaysCount);
        }
        else GameEventDispatcher.RemoveListener(GameEventType.DayEnded, OnDayEnded);
    }

    public string? GetParameterValue(string name) => name switch
    {
        "DAYSREMAINING" => $"{_remainingDaysCount}",
        "HOURSREMAINING" => "0",
        _ => null,
    };

    void OnDayEnded(GameEvent? gameEvent)
    {
        if (_remainingDaysCount > 1) Show(_remainingDaysCount - 1);
        else SetActive(false, 0);
    }

    void Show(int days)
    {
        _remainingDaysCount = days;
        _timerValue.Text = Texts.Get(_text.Term!, SceneObject);
    }
}

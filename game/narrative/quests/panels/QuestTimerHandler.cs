namespace WrackleGame;

/// <summary>The days left beside an objective with a limit.</summary>
public sealed class QuestTimerHandler : Component, ITextParameters
{
    [Authored] Label _timerValue = null!;
    [Authored] TermRef _text;

    int _remainingDaysCount;

    /// <summary>Hides itself at 0.</summary>
    public void Show(int remainingDaysCount)
    {
        _remainingDaysCount = remainingDaysCount;
        SceneObject.SetActive(remainingDaysCount > 0);
        if (remainingDaysCount > 0) _timerValue.Text = Texts.Get(_text.Term!, SceneObject);
    }

    public string? GetParameterValue(string name) => name switch
    {
        "DAYSREMAINING" => $"{_remainingDaysCount}",
        "HOURSREMAINING" => "0",
        _ => null,
    };
}

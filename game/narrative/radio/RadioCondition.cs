namespace WrackleGame;

/// <summary>The radio has worked for so many days, or else the run has lasted so many.</summary>
public sealed class RadioCondition : IScenarioTriggerableCondition
{
    [Authored] int _radioBuiltDays, _totalDays;

    public bool IsMet()
    {
        var (today, builtDay) = (TimeManager.DayCount, GameManager.RadioMessagesManager.RadioBuiltDay);
        return (builtDay >= 0 && today - builtDay >= _radioBuiltDays) || today >= _totalDays;
    }
}

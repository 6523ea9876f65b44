namespace WrackleGame;

/// <summary>Compares a figure of the run's statistics with a value.</summary>
public sealed class GameStatsCondition : IScenarioTriggerableCondition
{
    public enum Condition
    {
        StatIsSmallerThanValue = 0,
        StatIsSmallerThanOrEqualsValue = 1,
        StatIsLargerThanValue = 2,
        StatIsLargerThanOrEqualsValue = 3,
        StatEqualsValue = 4,
    }

    [Authored] ActorType _actorType;
    [Authored] ActorStat _actorStat;
    [Authored] Condition _condition;
    [Authored] int _value;

    public int GetStat() => GameStatsManager.GetActorStat(_actorType, _actorStat);

    public bool IsMet() => _condition switch
    {
        Condition.StatIsSmallerThanValue => GetStat() < _value,
        Condition.StatIsSmallerThanOrEqualsValue => GetStat() <= _value,
        Condition.StatIsLargerThanValue => GetStat() > _value,
        Condition.StatIsLargerThanOrEqualsValue => GetStat() >= _value,
        _ => GetStat() == _value,
    };
}

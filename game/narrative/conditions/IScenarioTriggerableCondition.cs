namespace WrackleGame;

/// <summary>A small authored question about the state of the run.</summary>
public interface IScenarioTriggerableCondition
{
    bool IsMet();
}

public static class ScenarioConditions
{
    /// <summary>Asks in order, up to the first that says no. No conditions are met.</summary>
    public static bool AreMet(this IScenarioTriggerableCondition[] conditions) =>
        Array.TrueForAll(conditions, condition => condition.IsMet());
}

namespace WrackleGame;

/// <summary>Met when all conditions of one of its groups are.</summary>
public sealed class OrCondition : IScenarioTriggerableCondition
{
    public sealed class ConditionGroup
    {
        [Authored] IScenarioTriggerableCondition[] _conditions = [];

        public bool IsMet() => _conditions.AreMet();
    }

    [Authored] ConditionGroup[] _conditionGroups = [];

    public bool IsMet() => Array.Exists(_conditionGroups, group => group.IsMet());
}

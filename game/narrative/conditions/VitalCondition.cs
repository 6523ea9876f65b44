namespace WrackleGame;

/// <summary>So many drifters are hungrier, thirstier or dirtier than the threshold.</summary>
public sealed class VitalCondition : IScenarioTriggerableCondition, IChecked
{
    [Authored] VitalType _vital;

    /// <summary>Missed days of food or water, or the level of pollution.</summary>
    [Authored] float _threshold;

    [Authored] int _drifterCount = 1;

    public bool IsMet() => Community.PlayerCommunity?.Agents.Count(drifter => GetVital(drifter) > _threshold) >= _drifterCount;

    public float GetVital(Agent agent) =>
        _vital == VitalType.Pollution ? agent.Vitals.Pollution.Level : agent.Vitals.ReturnVitalAmount(_vital);

    public IEnumerable<string> FindFaults()
    {
        if (_vital is not (VitalType.Hunger or VitalType.Thirst or VitalType.Pollution))
            yield return $"No implementation for VitalType.{_vital}";
    }
}

namespace WrackleGame;

/// <summary>Hunger or thirst: how far the drifter is behind with its meals or drinks.</summary>
public abstract class DietVital : Vital
{
    public sealed class Settings
    {
        [Authored] public VitalType Vital;

        /// <summary>The days without that a drifter survives.</summary>
        [Authored] public int DayLimit;

        [Authored] public int InitialRefillThreshold;
        [Authored] public int InitialValue;
        [Authored] public int MaximumValue;
        [Authored] public int RequirementPerDay;
    }

    readonly Settings _settings;

    protected DietVital(Vitals vitals, VitalType type, Item.Tags tag, ProjectProperties? consumeProject) : base(vitals)
    {
        VitalType = type;
        _settings = Properties.GetDietVitalSettings(type);
        Value = _settings.InitialValue;
        Diet = new(this, tag, consumeProject);
    }

    public override VitalType VitalType { get; }

    public Diet Diet { get; }

    /// <summary>Calories in hand; below 0 the drifter is behind.</summary>
    public float Value { get; private set; }

    /// <summary>The days missed.</summary>
    public int Amount { get; private set; }

    public int Limit => _settings.DayLimit;
    public float MaximumValue => _settings.MaximumValue;
    public float RefillThreshold => _settings.InitialRefillThreshold;
    public int Requirement => _settings.RequirementPerDay;

    bool WantsItem => GameManager.Instance?.RunSettings.DietVitalMode != DietVitalMode.ConsumptionRate || Value < RefillThreshold;

    public bool IsInDangerOfDying() => Amount == Limit && !HasProject();

    public bool IsGoingToDie() => IsInDangerOfDying() && Diet.GetConsumableCount() == 0;

    public bool IsCauseOfDeath() => Amount > Limit;

    public void SetValue(float value)
    {
        Value = value;
        if (value >= 0) SetAmount(0);
        else if (Requirement > 0) SetAmount((int)MathF.Ceiling(-value / Requirement));
    }

    public void SetAmount(int amount)
    {
        if (amount == Amount) return;
        Amount = amount;
        Updated.Raise();
        GameManager.AgentManager?.SendVitalsEvent();
    }

    /// <summary>Who is on the way to a meal, or needs none yet, counts as served.</summary>
    public bool TryReserveItemToConsume(AssignmentPriority priority) =>
        HasProject() || !WantsItem || Diet.TryReserveItemToConsume(priority);

    /// <summary>Turns the reserved item into a meal, unless the drifter must stay free for a greater need.</summary>
    public bool TryInstantiateProject()
    {
        if (!Diet.HasItemToConsume || HasProject() || Vitals.IsGoingToDieOfAnyOther(this)) return false;
        if (Diet.ConsumeProjectProperties is not { } meal || !Diet.TryReturnAndClearItemToConsume(out var item)) return false;
        return InstantiateProject(meal, Agent.SceneObject, [item]);
    }

    /// <summary>Nobody is loaded dead.</summary>
    public void Restore(float value, int amount)
    {
        Value = Math.Clamp(value, -Requirement * Limit, Requirement);
        Amount = Math.Clamp(amount, 0, Limit);
    }
}

public sealed class Hunger(Vitals vitals)
    : DietVital(vitals, VitalType.Hunger, Item.Tags.Food, GameSettings.Instance!.ProjectSettings.GetAndEatProperties);

public sealed class Thirst(Vitals vitals)
    : DietVital(vitals, VitalType.Thirst, Item.Tags.Drink, GameSettings.Instance!.ProjectSettings.GetAndDrinkProperties);

namespace WrackleGame;

/// <summary>
/// Hunger or thirst: how far the drifter is behind with its meals or drinks. By the run's <see cref="DietVitalMode"/> it either
/// burns calories all the time, or is owed one ration each morning.
/// </summary>
public abstract class DietVital : Vital
{
    public sealed class Settings
    {
        [Authored] public VitalType Vital;

        /// <summary>The days without that a drifter survives.</summary>
        [Authored] public int DayLimit;

        /// <summary>By the days missed, from none on.</summary>
        [Authored] public DrifterAttributesEffect[] Effects = [];

        [Authored] public int InitialRefillThreshold;
        [Authored] public int InitialValue;
        [Authored] public int MaximumValue;
        [Authored] public int RequirementPerDay;
    }

    readonly Settings _settings;

    protected DietVital(Vitals vitals, VitalType type) : base(vitals)
    {
        VitalType = type;
        _settings = Properties.GetDietVitalSettings(type);
        (Value, Requirement) = (_settings.InitialValue, _settings.RequirementPerDay);
        Diet = Diet.GetInstance(this);
    }

    public static DietVitalMode Mode => GameManager.Instance?.RunSettings.DietVitalMode ?? DietVitalMode.OncePerDay;

    public override VitalType VitalType { get; }

    public Diet Diet { get; }

    /// <summary>Calories in hand; below 0 the drifter is behind.</summary>
    public float Value { get; private set; }

    /// <summary>The days missed.</summary>
    public int Amount { get; private set; }

    /// <summary>Calories a day, with all effects.</summary>
    public int Requirement { get; private set; }

    /// <summary>Calories a day in the weather of the moment.</summary>
    public float DailyNeed => GetRequirementMultiplier() * Requirement;

    public int BaseRequirement => _settings.RequirementPerDay;
    public int Limit => _settings.DayLimit;
    public float MinimumValue => -Limit * BaseRequirement;
    public float MaximumValue => _settings.MaximumValue;
    public float RefillThreshold => _settings.InitialRefillThreshold;

    public bool Refill => Amount > 0 || Mode != DietVitalMode.ConsumptionRate || Value <= RefillThreshold;

    /// <summary>One item makes up for all that was missed, and fills the drifter up.</summary>
    protected abstract bool ResetOnConume { get; }

    bool WantsItem => Mode != DietVitalMode.ConsumptionRate || Value < RefillThreshold;

    /// <summary>What the weather does to the need.</summary>
    public abstract float GetRequirementMultiplier();

    public DrifterAttributesEffect GetEffect(int index) => _settings.Effects[Math.Clamp(index, 0, _settings.Effects.Length - 1)];

    public bool IsInDangerOfDying() => Amount == Limit && !HasProject();

    // What is set aside for the drifter is no longer free, but will save it.
    public bool IsGoingToDie() => IsInDangerOfDying() && !Diet.HasItemToConsume && Diet.GetConsumableCount() == 0;

    public bool IsCauseOfDeath() => Amount > Limit;

    // Nobody can feed a castaway, who must not starve while waiting for the town.
    public override void LateUpdate()
    {
        if (Mode != DietVitalMode.ConsumptionRate || !Agent.IsInPlayerCommunity() || TimeManager.CycleDuration <= 0) return;
        SetValue(Value - DailyNeed / TimeManager.CycleDuration * TimeManager.GetDeltaTime());
    }

    public override void OnDayStarted() => Diet.OnDayStarted();

    public override void Reset()
    {
        if (Mode == DietVitalMode.ConsumptionRate) Value = 0;
        SetAmount(0);
    }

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
        AnnounceChange();
    }

    public void SetRequirement(int requirement) => Requirement = Math.Max(0, requirement);

    public void Increase(bool noDeath)
    {
        if (Amount < Limit || (Amount == Limit && !noDeath)) SetAmount(Amount + 1);
    }

    public void Decrease() => SetAmount(Math.Max(0, Amount - 1));

    /// <summary>Who is on the way to a meal, or needs none yet, counts as served.</summary>
    public bool TryReserveItemToConsume(AssignmentPriority priority) =>
        HasProject() || !WantsItem || Diet.TryReserveItemToConsume(priority);

    /// <summary>Turns the reserved item into a meal, unless the drifter must stay free for a greater need.</summary>
    public bool TryInstantiateProject()
    {
        var hasMeal = !HasProject() && !Vitals.IsGoingToDieOfAnyOther(this) && InstantiateProject();
        Diet.UnreserveAndClearItemToConsume();
        return hasMeal;
    }

    /// <summary>Ends a rationing. Where there is only one a day, who is left without anything has missed that day.</summary>
    public void TakeRation()
    {
        if (TryInstantiateProject() || HasProject() || Mode != DietVitalMode.OncePerDay) return;
        Increase(noDeath: false);
        AgentEvent.Dispatch(Diet.FailedEvent, Agent);
    }

    public override bool RetryInstantiateProject() => !HasProject() && CanRetryFailedStartProject()
        && Diet.TryReserveItemToConsume(AssignmentPriority.Lowest) && InstantiateProject();

    /// <summary>Outside the rationing a drifter helps itself only while enough is left for all who are worse off.</summary>
    public bool CanRetryFailedStartProject() =>
        Agent.Community?.Agents.Count(other => other.Vitals.ReturnVitalAmount(VitalType) > Amount) < Diet.GetConsumableCount();

    /// <summary>Nobody is loaded dead.</summary>
    public void Restore(float value, int amount, Diet.PD? dietData = null)
    {
        Value = Math.Clamp(value, MinimumValue, Requirement);
        Amount = Math.Clamp(amount, 0, Limit);
        dietData?.Restore(Diet);
    }

    protected void Credit(Item item, GameEventType news)
    {
        if (Mode == DietVitalMode.ConsumptionRate)
            SetValue(ResetOnConume ? MaximumValue : Value + item.Properties.Calories);
        else if (ResetOnConume) Reset();
        else Decrease();
        Diet.ConsumeItem(item);
        AgentItemPropertiesEvent.Dispatch(news, Agent, item.Properties);
    }

    protected override void OnEffectsUpdated()
    {
        var before = Requirement;
        SetRequirement(Effects.Aggregate(BaseRequirement, (requirement, effect) => (int)effect.ApplyEffect(requirement)));
        // The days missed stay as many, or the end of a fever would kill the thirsty.
        if (Value < 0 && Requirement < before) Value *= (float)Requirement / before;
        base.OnEffectsUpdated();
    }

    protected override void OnProjectFinished(Project project, bool success)
    {
        base.OnProjectFinished(project, success);
        AnnounceDanger();
    }

    bool InstantiateProject()
    {
        if (!Diet.TryReturnAndClearItemToConsume(out var item)) return false;
        InstantiateProject(Diet.ConsumeProjectProperties, Agent.SceneObject, [item]);
        AnnounceDanger();
        return true;
    }

    // On the last day, a meal in sight takes the danger sign away, and one that falls through brings it back.
    void AnnounceDanger()
    {
        if (Amount == Limit) AnnounceChange();
    }
}

namespace WrackleGame;

/// <summary>Makes a drifter need more: by its effects where calories are counted, else one more ration a day.</summary>
public sealed class VitalDisease : Disease
{
    const string EFFECT_FORMAT = "+1 {0}";

    [Authored] VitalType _vitalType = VitalType.Thirst;
    [Authored] VitalEffect[] _vitalEffects = [];

    static bool CountsCalories => DietVital.Mode == DietVitalMode.ConsumptionRate;

    public override void FinishDisease(Agent agent)
    {
        base.FinishDisease(agent);
        agent.Vitals.RemoveVitalEffects(_vitalEffects);
    }

    // The morning's rationing has just run: the extra ration follows the ordinary one.
    public override void OnDayStarted(Agent agent)
    {
        base.OnDayStarted(agent);
        var vitals = agent.Vitals;
        if (CountsCalories || vitals.Pollution.CurrentDisease != this) return;
        if (!vitals.TryReturnProject(_vitalType, out var ration)) return;
        ration.FinishedEvent.Add((_, success) =>
        {
            if (success) vitals.TryAddConsumeProject(_vitalType);
        });
    }

    public override string GetEffectDescription() => string.Format(null, EFFECT_FORMAT, base.GetEffectDescription());

    protected override void TakeHold(Agent agent)
    {
        base.TakeHold(agent);
        if (CountsCalories) agent.Vitals.AddVitalEffects(_vitalEffects);
    }
}

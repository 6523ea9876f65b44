namespace WrackleGame;

/// <summary>How well fed or watered a drifter is, how much it needs and why, and how many days it has gone without.</summary>
public sealed class AgentVitalPanel : UiElement
{
    [Authored] Label _currentCalories = null!, _dailyConsumption = null!, _amountField = null!;
    [Authored] Image _amountIcon = null!;
    [Authored] TermRef _amountFieldDefaultValue;

    /// <summary>What means nothing where rations are counted instead.</summary>
    [Authored] SceneObject _calorieSection = null!;

    [Authored] ChildBehaviourCache<AgentVitalEffectModifierEntry> _effectEntryPrefab = new();

    DietVital? _dietVital;

    // The value falls all the time without a word.
    protected override void OnFrame()
    {
        if (_dietVital is not null) _currentCalories.Text = $"{Numbers.RoundToInt(_dietVital.Value)}";
    }

    public void Initialize(Agent agent, DietVital vital)
    {
        _dietVital = vital;
        _calorieSection.SetActive(DietVital.Mode == DietVitalMode.ConsumptionRate);
        _dailyConsumption.Text = $"{vital.Requirement}";
        var suffering = agent.Morale.MoraleEffects.OfType<VitalMoraleEffect>()
            .FirstOrDefault(effect => effect.VitalType == vital.VitalType && effect.IsActive());
        _amountIcon.OverrideSprite = suffering?.ReturnSprite();
        _amountField.Text = suffering?.ReturnDescription() ?? _amountFieldDefaultValue.Text;
        _effectEntryPrefab.Reset();
        float requirement = vital.BaseRequirement;
        foreach (var effect in vital.Effects) requirement = _effectEntryPrefab.Get(active: true).Initialize(effect, requirement);
        _effectEntryPrefab.Trim();
    }
}

public sealed class AgentVitalEffectModifierEntry : ModifierEntryBase
{
    /// <summary>Shows what the effect adds to the value, and returns the sum.</summary>
    public float Initialize(VitalEffect effect, float value)
    {
        var result = effect.ApplyEffect(value);
        base.Initialize(effect, Numbers.RoundToInt(result - value));
        return result;
    }
}

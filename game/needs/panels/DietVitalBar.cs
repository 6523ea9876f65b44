namespace WrackleGame;

/// <summary>
/// How far a drifter is from dying of a need: a needle on a scale with a band for each day that can be missed, or, where
/// rations are counted, a piece for each such day that is left.
/// </summary>
public sealed class DietVitalBar : AgentReferenceUIElement
{
    [Authored] VitalType _vitalType = VitalType.Hunger;
    [Authored] ImageThresholdBar _thresholdBar = null!;
    [Authored] FillField _vitalSlider = null!;
    [Authored] ImageSegmentBar _segmentBar = null!;

    DietVital? _dietVital;

    protected override void OnFrame() => Refresh();

    protected override void Subscribe(Agent agent)
    {
        var vital = _dietVital = _vitalType == VitalType.Hunger ? agent.Vitals.Hunger : agent.Vitals.Thirst;
        var countsCalories = DietVital.Mode == DietVitalMode.ConsumptionRate;
        _thresholdBar.SceneObject.SetActive(countsCalories);
        _vitalSlider.SceneObject.SetActive(countsCalories);
        _segmentBar.SceneObject.SetActive(!countsCalories);
        _thresholdBar.Clear();
        for (var missed = vital.Limit; missed >= 0; missed--)
            _thresholdBar.Add(missed > 0 ? vital.BaseRequirement : vital.MaximumValue).Color = vital.GetEffect(missed).Color;
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => _dietVital = null;

    void Refresh()
    {
        if (_dietVital is not { } vital) return;
        if (_segmentBar.SceneObject.ActiveSelf) _segmentBar.SetValue(vital.Limit - vital.Amount, vital.Limit);
        else _vitalSlider.Value = Numbers.InverseLerp(vital.MinimumValue, vital.MaximumValue, vital.Value);
    }
}

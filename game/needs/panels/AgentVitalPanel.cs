namespace WrackleGame;

/// <summary>How well fed or watered a drifter is, and how many days it has gone without.</summary>
public sealed class AgentVitalPanel : AgentReferenceUIElement
{
    [Authored] VitalType _vital = VitalType.Hunger;
    [Authored] FillField _bar = null!;
    [Authored] Label _valueText = null!;
    [Authored] Label _stateText = null!;
    [Authored] TermRef _satisfied, _wanting, _behind;

    DietVital? _shown;

    // The value falls all the time without a word.
    protected override void OnFrame() => Refresh();

    protected override void Subscribe(Agent agent)
    {
        _shown = _vital == VitalType.Hunger ? agent.Vitals.Hunger : agent.Vitals.Thirst;
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => _shown = null;

    void Refresh()
    {
        if (_shown is not { } need) return;
        _bar.Value = (need.Value / need.MaximumValue).Clamp01();
        _valueText.Text = $"{MathF.Max(need.Value, 0):F0}/{need.MaximumValue:F0}";
        var state = need.Amount > 0 ? _behind : need.Value < need.RefillThreshold ? _wanting : _satisfied;
        _stateText.Text = state.Text.Replace("%DAYS%", $"{need.Amount}").Replace("%LIMIT%", $"{need.Limit}");
    }
}

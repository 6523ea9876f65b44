namespace WrackleGame;

/// <summary>Drifters who have gone without food or drink. It pulses once any of them has for several days.</summary>
public sealed class VitalsLoweredWarningBubble : DrifterWarningBubble
{
    [Authored] VitalType _vital = VitalType.None;
    /// <summary>In days.</summary>
    [Authored] int _warningVitalValue = 1;
    [Authored] int _warningPulseValue = 3;

    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent =>
        Drifters.Exists(drifter => drifter.Vitals.ReturnVitalAmount(_vital) >= _warningPulseValue);

    protected override bool IsAffected(Agent drifter) => drifter.Vitals.ReturnVitalAmount(_vital) >= _warningVitalValue;

    protected override AgentPanelTab ReturnTab(Agent drifter) =>
        _vital == VitalType.Thirst ? AgentPanelTab.Thirst : AgentPanelTab.Hunger;
}

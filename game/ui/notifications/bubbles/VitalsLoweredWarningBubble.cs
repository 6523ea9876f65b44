namespace WrackleGame;

/// <summary>
/// Drifters who have gone without food or drink. It pulses once any of them has for several days. "%ADVICE%" in its tooltip is
/// what helps them.
/// </summary>
public sealed class VitalsLoweredWarningBubble : DrifterWarningBubble, ITextVariables
{
    [Authored] VitalType _vital = VitalType.None;
    /// <summary>In days.</summary>
    [Authored] int _warningVitalValue = 1;
    [Authored] int _warningPulseValue = 3;
    [Authored] TermRef _advice;
    /// <summary>For those whose diet forbids all that there is.</summary>
    [Authored] TermRef _dietAdvice;

    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent =>
        Drifters.Exists(drifter => drifter.Vitals.ReturnVitalAmount(_vital) >= _warningPulseValue);

    public string ReplaceVariables(string text)
    {
        var isDietToBlame = Drifters.Exists(drifter => IsAffected(drifter) && DietOf(drifter).ForbidsAllInStock);
        return text.Replace("%ADVICE%", (isDietToBlame ? _dietAdvice : _advice).Text, StringComparison.Ordinal);
    }

    /// <summary>Who is only late for a meal that waits in the stores needs no help from the player, unless it goes on.</summary>
    protected override bool IsAffected(Agent drifter)
    {
        var missed = drifter.Vitals.ReturnVitalAmount(_vital);
        return missed > _warningVitalValue || (missed == _warningVitalValue && DietOf(drifter).ReturnNextItem() is null);
    }

    protected override AgentPanelTab ReturnTab(Agent drifter) =>
        _vital == VitalType.Thirst ? AgentPanelTab.Thirst : AgentPanelTab.Hunger;

    Diet DietOf(Agent drifter) => _vital == VitalType.Thirst ? drifter.Vitals.Thirst.Diet : drifter.Vitals.Hunger.Diet;
}

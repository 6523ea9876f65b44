namespace WrackleGame;

/// <summary>
/// Drifters who have gone without food or drink. It pulses once any of them has for several days. In its tooltip, "%DAY%" is the
/// day on which the worst off is, "%LASTDAY%" the last that anybody survives, and "%ADVICE%" what helps them.
/// </summary>
public sealed class VitalsLoweredWarningBubble : DrifterWarningBubble, ITextVariables
{
    [Authored] VitalType _vital = VitalType.None;
    /// <summary>In days.</summary>
    [Authored] int _warningVitalValue = 1;
    [Authored] int _warningPulseValue = 3;
    /// <summary>From the first on: one for each day that a drifter survives.</summary>
    [Authored] TermRef[] _dayNames = [];
    [Authored] TermRef _advice;
    /// <summary>For those whose diet forbids all that there is.</summary>
    [Authored] TermRef _dietAdvice;
    /// <summary>For those who only wait for the next morning.</summary>
    [Authored] TermRef _morningAdvice;
    /// <summary>For those who have yet to get to the full stores.</summary>
    [Authored] TermRef _plentyAdvice;
    /// <summary>For a town that could make more.</summary>
    [Authored] TermRef _limitAdvice;
    /// <summary>For a town whose full stores keep it out.</summary>
    [Authored] TermRef _roomAdvice;

    protected override GameEventType ChangeEvent => GameEventType.VitalsUpdated;

    protected override bool IsUrgent =>
        Drifters.Exists(drifter => drifter.Vitals.ReturnVitalAmount(_vital) >= _warningPulseValue);

    public string ReplaceVariables(string text)
    {
        var day = Drifters.Select(drifter => drifter.Vitals.ReturnVitalAmount(_vital)).DefaultIfEmpty().Max();
        return text.Replace("%DAY%", _dayNames[Math.Clamp(day, 1, _dayNames.Length) - 1].Text, StringComparison.Ordinal)
            .Replace("%LASTDAY%", _dayNames[^1].Text, StringComparison.Ordinal)
            .Replace("%ADVICE%", ReturnAdvice().Text, StringComparison.Ordinal);
    }

    /// <summary>Who is only late for a meal that waits in the stores needs no help from the player, unless it goes on.</summary>
    protected override bool IsAffected(Agent drifter)
    {
        var missed = drifter.Vitals.ReturnVitalAmount(_vital);
        return missed > _warningVitalValue || (missed == _warningVitalValue && DietOf(drifter).ReturnNextItem() is null);
    }

    protected override AgentPanelTab ReturnTab(Agent drifter) =>
        _vital == VitalType.Thirst ? AgentPanelTab.Thirst : AgentPanelTab.Hunger;

    TermRef ReturnAdvice()
    {
        if (Drifters.Exists(drifter => IsAffected(drifter) && DietOf(drifter).ForbidsAllInStock)) return _dietAdvice;
        var tag = _vital == VitalType.Thirst ? Item.Tags.Drink : Item.Tags.Food;
        if (Provisions.AreDueInTheMorning(tag)) return _morningAdvice;
        if (!Provisions.AreLow(tag)) return _plentyAdvice;
        if (Provisions.FindLimits(tag).Any()) return _limitAdvice;
        return Provisions.AreKeptOut(tag) ? _roomAdvice : _advice;
    }

    Diet DietOf(Agent drifter) => _vital == VitalType.Thirst ? drifter.Vitals.Thirst.Diet : drifter.Vitals.Hunger.Diet;
}

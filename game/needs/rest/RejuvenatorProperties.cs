namespace WrackleGame;

public sealed class RejuvenatorProperties : Asset, IChecked
{
    /// <summary>While the module is fitted, each rest takes its modifier's worth off that vital.</summary>
    public readonly record struct ModuleRejuvenator([field: Authored] ModuleProperties Module, [field: Authored] VitalType Vital);

    [Authored] public Activity Activity = Activity.Working;
    [Authored] public VitalType Vital = VitalType.Rest;

    /// <summary>The rest lasts as long as this part of the day.</summary>
    [Authored] public Day.E_DayTime Time = Day.E_DayTime.Night;

    [Authored] public float MinimumTime = 30;
    [Authored] public ModuleRejuvenator[] ModuleRejuvenators = [];

    public IEnumerable<string> FindFaults()
    {
        if (Vital != VitalType.Rest) yield return "only Rest can be rejuvenated";
        foreach (var entry in ModuleRejuvenators)
            if (entry.Vital != VitalType.Pollution) yield return $"the module '{entry.Module}' can only lower Pollution";
    }
}

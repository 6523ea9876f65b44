using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The time of day for tests, and the books of beds and sickbeds.</summary>
public sealed partial class Town
{
    public Day Today => GameManager.TimeManager!.CurrentDay!;

    public int DayNumber => GameManager.TimeManager!.Days.Count;

    /// <summary>Plays on with the rules of that difficulty.</summary>
    public void PlayAs(string difficulty) =>
        GameManager.Instance!.RunSettings.Restore(Assets.Get<Difficulty>(difficulty).RunSettings);

    public void SkipToNight() => Today.SetPercentualTime(Today.DaytimeLength / Today.DayLength + 0.001f);

    /// <summary>Without a night in between.</summary>
    public void SkipToNextMorning() => GameManager.TimeManager!.NextDay();

    static void TakeNeedsAway()
    {
        var vitals = Assets.Get<VitalProperties>("drifter_vitals");
        foreach (var need in new[] { VitalType.Hunger, VitalType.Thirst }.Select(vitals.GetDietVitalSettings))
            (need.RequirementPerDay, need.InitialRefillThreshold) = (0, -1);
        Override(vitals, "_swimmingPollution", Array.Empty<VitalProperties.Pollution>());
        Override(Assets.Get<MoraleProperties>("morale"), "_moralEffectProperties", Array.Empty<MoraleEffect>());
        var jobs = Assets.Get<ProjectSettings>("projects");
        jobs.RejuvenateProperties = jobs.SleepOnGround = null;
    }
}

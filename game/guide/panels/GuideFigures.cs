/*
 * Looks up a game figure by name and returns it as text in the culture of the current language, or
 * null for an unknown name. Names with a part after a colon ask for a weight tier or a disease.
 */
namespace WrackleGame;

/// <summary>The figures that hand-written pages quote, so that they stay true when the game is tuned.</summary>
public static class GuideFigures
{
    /// <summary>"TIER_WEIGHT:2" asks for the third of a list.</summary>
    public static string? Find(string name, SurvivalGuideProperties guide)
    {
        var (gameplay, vitals) = (GameSettings.Instance!.GameplaySettings, guide.AgentProperties.VitalProperties);
        // "TIER_COST:1" splits into two parts and matches a pair; without the index, or with a
        // third part, it matches nothing and gives null.
        float? figure = name.Split(':') switch
        {
            ["SWIM_RANGE"] => gameplay.SwimmingRadius,
            ["BOAT_RANGE"] => gameplay.InteractionRadius,
            ["ARMFUL"] => guide.AgentProperties.StorageCapacity,
            ["RADIO_DAYS"] => gameplay.RadioMessageDayInterval,
            ["THIRST_DAYS"] => vitals.GetDietVitalSettings(VitalType.Thirst).DayLimit,
            ["HUNGER_DAYS"] => vitals.GetDietVitalSettings(VitalType.Hunger).DayLimit,
            ["TIER_WEIGHT", var index] => Tier(index)?.Threshold,
            ["TIER_COST", var index] => Tier(index)?.EelsPerUnit,
            ["ILL_DAYS", var id] when Assets.TryGet<Disease>(id, out var disease) => disease.DiseaseDays,
            _ => null,
        };
        return figure?.ToString(Texts.Language.Culture);
    }

    /// <summary>
    /// An index that is no number or has no tier gives null, which Find passes on.
    /// </summary>
    static GameplaySettings.WeightTier? Tier(string index) =>
        int.TryParse(index, null, out var number) && GameplaySettings.TryGetWeightTierData(number, out var tier) ? tier : null;
}

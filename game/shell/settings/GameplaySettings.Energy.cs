using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What sailing costs: energy for each unit of distance, by the town's weight.</summary>
public sealed partial class GameplaySettings
{
    public readonly record struct WeightTier([field: Authored] float Threshold, [field: Authored] float EelsPerUnit);

    [Authored] EelsPerUnitMode _eelsPerUnitMode;
    [Authored] float _eelsPerUnitFunctionOffset;
    [Authored] float _eelsPerUnitFunctionScalar = 0.33f;
    [Authored] float _eelsPerUnitFunctionBase = 1.05f;
    /// <summary>Ascending by threshold.</summary>
    [Authored] WeightTier[] _weightTiers = [];

    public static int GetWeightTierIndex(float townWeight) =>
        Installed is { } settings ? Array.FindLastIndex(settings._weightTiers, tier => tier.Threshold <= townWeight) : -1;

    public static int GetCurrentTownWeightTierIndex() => GetWeightTierIndex(Engine.TownWeight);

    public static bool TryGetWeightTierData(int index, out WeightTier tier)
    {
        var tiers = Installed?._weightTiers ?? [];
        var exists = tiers.IsValidIndex(index);
        tier = exists ? tiers[index] : default;
        return exists;
    }

    public static float ReturnEelsPerUnit(float weight) => Installed?.ComputeEelsPerUnit(weight) ?? 1;

    public float ComputeEelsPerUnit(float weight)
    {
        if (_eelsPerUnitMode == EelsPerUnitMode.Function)
        {
            var tons = weight / 1000;
            return _eelsPerUnitFunctionOffset + tons * _eelsPerUnitFunctionScalar
                + MathF.Pow(_eelsPerUnitFunctionBase, MathF.Max(tons - 1, 0));
        }
        if (_weightTiers.Length == 0)
        {
            Log.Exception(new NotSupportedException("EelsPerUnitMode.Tiers is active, but the tier list is empty"));
            return 1;
        }
        // The lightest town pays the first tier's price, whatever its threshold.
        return _weightTiers.Skip(1).TakeWhile(tier => weight >= tier.Threshold).Prepend(_weightTiers[0]).Last().EelsPerUnit;
    }
}

public enum EelsPerUnitMode { Function = 0, Tiers = 1 }

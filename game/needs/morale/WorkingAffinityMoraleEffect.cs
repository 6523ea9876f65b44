namespace WrackleGame;

public readonly record struct MoraleEffectModifierThreshold([field: Authored] float Threshold, [field: Authored] int Modifier);

/// <summary>The joy of work that a drifter likes, by its expertise in it.</summary>
public sealed class WorkingAffinityMoraleEffect : PersistentProperties
{
    [Authored] MoraleEffectModifierThreshold[] _modifierThresholds = [];

    public override Types Type => Types.MoraleEffect;

    /// <summary>What a beginner gets.</summary>
    public int ReturnTooltipModifier(int affinityAmount) =>
        _modifierThresholds.Length == 0 ? 0 : affinityAmount * _modifierThresholds[0].Modifier;
}

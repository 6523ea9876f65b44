namespace WrackleGame;

/// <summary>A band of the weight bar: how laden the town is, as the used share of its tug capacity.</summary>
public sealed class WeightTier : Asset
{
    [Authored] public new TermRef Name;
    [Authored] public RangedFloat Limits;
    /// <summary>Only ranks the tiers; the gameplay settings say what moving costs.</summary>
    [Authored] public float EelsPerUnit = 1;
    [Authored] public Color Color = Color.White;
    [Authored] public Color LabelColor = Color.White;

    public bool IsInRange(float value) => Limits.ReturnContainsValue(value);

    public float ReturnNormalizedWeightProgress(float weight) => (weight - Limits.Minimum) / (Limits.Maximum - Limits.Minimum);
}

public sealed class WeightEvent(GameEventType type, float weight, WeightTier? weightTier) : GameEvent(type)
{
    public float Weight => weight;
    public WeightTier? WeightTier => weightTier;
}

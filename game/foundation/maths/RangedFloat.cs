namespace WrackleGame;

/// <summary>An authored range of numbers, both ends included.</summary>
public readonly record struct RangedFloat([field: Authored] float Minimum, [field: Authored] float Maximum)
{
    /// <summary>The value at a share of the way, 0 to 1.</summary>
    public float Evaluate(float percentage) => Numbers.Lerp(Minimum, Maximum, percentage);

    /// <summary>The share of the way at which the value lies.</summary>
    public float EvaluatePercentage(float value) => Numbers.InverseLerp(Minimum, Maximum, value);

    public bool ReturnContainsValue(float value) => value >= Minimum && value <= Maximum;

    public float ReturnRandom() => Dice.Shared.Range(Minimum, Maximum);
}

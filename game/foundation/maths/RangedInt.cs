namespace WrackleGame;

/// <summary>An authored range of whole numbers. It contains its maximum, but never draws it.</summary>
public readonly record struct RangedInt([field: Authored] int Minimum, [field: Authored] int Maximum)
{
    /// <summary>The distance between the ends: 4 for 3 to 7.</summary>
    public int ReturnSize() => Math.Abs(Maximum - Minimum);

    /// <summary>The value at a share of the way, 0 to 1; halves go to the even number.</summary>
    public int EvaluateRounded(float percentage) => Numbers.RoundToInt(Numbers.Lerp(Minimum, Maximum, percentage));

    public bool ReturnContains(int value) => value >= Minimum && value <= Maximum;

    public int ReturnRandom() => Dice.Shared.Range(Minimum, Maximum);
}

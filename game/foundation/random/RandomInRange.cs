namespace WrackleGame;

/// <summary>An authored range that draws a value once and keeps it until asked for the next. Copies keep their own.</summary>
public struct RandomInRange(float min, float max)
{
    [Authored] public float Min = min;
    [Authored] public float Max = max;

    float? _value;

    /// <summary>The kept value; the first question draws it.</summary>
    public float Value
    {
        get
        {
            if (!IsKept) NextValue();
            return _value!.Value;
        }
    }

    public void NextValue() => _value = ReturnRandomValue();

    /// <summary>A fresh value that isn't kept.</summary>
    public readonly float ReturnRandomValue() => Dice.Shared.Range(Min, Max);

    /// <summary>The kept value, or a fresh one that isn't kept.</summary>
    public static implicit operator float(RandomInRange range) => range.Value;

    readonly bool IsKept => _value >= Min && _value <= Max;
}

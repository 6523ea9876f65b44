namespace WrackleGame;

/// <summary>An authored pair of numbers with everything in between.</summary>
public readonly record struct LerpedFloat(float From, float To)
{
    [Authored] public readonly float From = From;
    [Authored] public readonly float To = To;

    public float Lerp(float value) => Numbers.Lerp(From, To, value);
}

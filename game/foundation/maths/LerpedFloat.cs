namespace WrackleGame;

/// <summary>An authored pair of numbers with everything in between.</summary>
public readonly record struct LerpedFloat([field: Authored] float From, [field: Authored] float To)
{
    public float Lerp(float value) => Numbers.Lerp(From, To, value);
}

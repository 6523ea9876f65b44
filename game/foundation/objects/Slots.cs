namespace WrackleGame;

/// <summary>Places below a transform where things can be put.</summary>
public abstract class Slots
{
    [Authored] public Transform? Parent;
    [Authored] public TransformData[] TransformData = [];

    public int Count => TransformData.Length;
}

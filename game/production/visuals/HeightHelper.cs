namespace WrackleGame;

/// <summary>A part of a producer's look that follows the batch in work.</summary>
public interface IProducerVisualHelper : IAlive
{
    /// <summary>0 to 1.</summary>
    void SetProgress(float progress);

    void Reset();
}

/// <summary>Rises with the batch's progress, as water does in a pan.</summary>
public sealed class HeightHelper : Component, IProducerVisualHelper
{
    [Authored] bool _hideWhenZero = true;
    [Authored] float _lowestYPosition;
    [Authored] float _highestYPosition = 1;

    public void SetProgress(float progress)
    {
        if (progress > 0 || _hideWhenZero) SceneObject.SetActive(progress > 0);
        Transform.LocalPosition = Transform.LocalPosition.SetY(Numbers.Lerp(_lowestYPosition, _highestYPosition, progress));
    }

    public void Reset() => SetProgress(0);
}

/*
 * Moves a transform from its local position at construction.
 */
namespace WrackleGame;

/// <summary>Follows an overshooting curve past its target.</summary>
public sealed class TransformLocalPositionTweener(Transform transform, Vector3 to) : IPropertyTweener
{
    readonly Vector3 _from = transform.LocalPosition;

    public void UpdateProgress(float progress)
    {
        // Progress isn't clamped: from 0 to 10, 1.1 gives 11.
        if (transform.Exists()) transform.LocalPosition = _from + (to - _from) * progress;
    }
}

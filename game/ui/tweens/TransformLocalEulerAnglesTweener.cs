/*
 * Drives one Euler angle of a local rotation from its value at construction to a target, and takes
 * the other two as it finds them at each step.
 */
namespace WrackleGame;

/// <summary>Turns about one axis, the short way from angles above 180.</summary>
public sealed class TransformLocalEulerAnglesTweener(Transform transform, float to, Axes axis) : IPropertyTweener
{
    readonly int _part = axis switch { Axes.Y => 1, Axes.Z => 2, _ => 0 };
    readonly float _from = Start(transform.LocalRotation.Euler()[axis switch { Axes.Y => 1, Axes.Z => 2, _ => 0 }]);

    /// <summary>
    /// 270 starts as -90, while 180 itself stays.
    /// </summary>
    static float Start(float angle) => angle > 180 ? angle - 360 : angle;

    public void UpdateProgress(float progress)
    {
        if (!transform.Exists()) return;
        var angles = transform.LocalRotation.Euler();
        angles[_part] = Numbers.Lerp(_from, to, progress);
        transform.LocalRotation = Angles.FromEuler(angles);
    }
}

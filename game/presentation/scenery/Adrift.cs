/*
 * Samples the waves at four points around the object each frame and poses it by their mean height
 * and slope.
 */
using System.Numerics;
using Keel;

namespace WrackleGame;

/// <summary>Rises, sinks and leans with the waves, without forces: for scenery.</summary>
public sealed class Adrift : Component
{
    [Authored] float _length = 2;

    Vector3 _rest;
    Quaternion _turn;

    protected override void OnCreated() => (_rest, _turn) = (Transform.LocalPosition, Transform.LocalRotation);

    protected override void OnFrame()
    {
        var (x, z, half) = (Transform.Position.X, Transform.Position.Z, _length / 2);
        var (left, right) = (Waves.HeightAt(x - half, z), Waves.HeightAt(x + half, z));
        var (back, front) = (Waves.HeightAt(x, z - half), Waves.HeightAt(x, z + half));
        // The slope's normal: with length 2, left 1, right 0 and back equal to front it is (1, 2,
        // 0), leaning right, downhill.
        var up = new Vector3(left - right, _length, back - front);
        Transform.SetLocalPose(_rest with { Y = _rest.Y + (left + right + back + front) / 4 },
            Angles.FromTo(Vector3.UnitY, up) * _turn);
    }
}

using System.Numerics;

namespace Keel;

/// <summary>
/// Turns and angles, in degrees. Space is left-handed, +y up and +z forward: a positive turn about y goes from forward
/// to the right. In <c>a * b</c> the turn b comes first, then a; <see cref="Vector3.Transform(Vector3, Quaternion)"/>
/// turns a vector.
/// </summary>
public static class Angles
{
    public const float ToRadians = 0.017453292f;
    public const float ToDegrees = 57.29578f;

    /// <summary>Below this a read-back angle is rounding noise, which would otherwise show as nearly 360.</summary>
    const double Noise = 1e-4;

    /// <summary>The turn about z, then x, then y.</summary>
    public static Quaternion FromEuler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * ToRadians, x * ToRadians, z * ToRadians);

    /// <inheritdoc cref="FromEuler(float, float, float)"/>
    public static Quaternion FromEuler(Vector3 euler) => FromEuler(euler.X, euler.Y, euler.Z);

    /// <summary>The angles about x, y and z that make this turn, each from 0 to below 360.</summary>
    public static Vector3 Euler(this Quaternion turn)
    {
        double x = turn.X, y = turn.Y, z = turn.Z, w = turn.W;
        var size = x * x + y * y + z * z + w * w;
        if (size == 0) return Vector3.Zero;

        var sinPitch = 2 * (w * x - y * z) / size;
        var upX = 2 * (x * y + w * z);
        var upY = size - 2 * (x * x + z * z);
        // Looking straight up or down, heading and roll are the same turn: all of it is given to the heading.
        if (Math.Abs(sinPitch) > 0.999999)
            return new(Wrap(Math.CopySign(90, sinPitch)),
                Wrap(Degrees(Math.Atan2(2 * (w * y - x * z), size - 2 * (y * y + z * z)))), 0);
        return new(
            Wrap(Degrees(Math.Atan2(sinPitch * size, Math.Sqrt(upX * upX + upY * upY)))),
            Wrap(Degrees(Math.Atan2(2 * (x * z + w * y), size - 2 * (x * x + y * y)))),
            Wrap(Degrees(Math.Atan2(upX, upY))));
    }

    /// <summary>The turn that makes +z look along forward and keeps +y as near to up as it can. No direction: no turn.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3 up)
    {
        var ahead = forward.Direction();
        if (ahead.LengthSquared() == 0) return Quaternion.Identity;
        var right = Vector3.Cross(up, ahead).Direction();
        if (right.LengthSquared() == 0) return FromTo(Vector3.UnitZ, ahead);
        var above = Vector3.Cross(ahead, right);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            above.X, above.Y, above.Z, 0,
            ahead.X, ahead.Y, ahead.Z, 0,
            0, 0, 0, 1));
    }

    /// <inheritdoc cref="LookRotation(Vector3, Vector3)"/>
    public static Quaternion LookRotation(Vector3 forward) => LookRotation(forward, Vector3.UnitY);

    /// <summary>The shortest turn from one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        (from, to) = (from.Direction(), to.Direction());
        var dot = Vector3.Dot(from, to);
        if (dot > -0.999999f) return Quaternion.Normalize(new Quaternion(Vector3.Cross(from, to), 1 + dot));
        // Half a turn has no shortest way: any axis across will do.
        var across = MathF.Abs(from.X) < 0.9f ? Vector3.Cross(from, Vector3.UnitX) : Vector3.Cross(from, Vector3.UnitY);
        return new Quaternion(across.Direction(), 0);
    }

    /// <summary>Turns by at most so many degrees towards another turn.</summary>
    public static Quaternion TurnTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Between(from, to);
        return angle <= degrees ? to : Quaternion.Slerp(from, to, degrees / angle);
    }

    public static float Between(Quaternion a, Quaternion b)
    {
        // Not by the cosine, which can't tell small angles from none.
        var turn = Quaternion.Conjugate(a) * b;
        return 2 * MathF.Atan2(new Vector3(turn.X, turn.Y, turn.Z).Length(), MathF.Abs(turn.W)) * ToDegrees;
    }

    /// <summary>The angle between two directions, 0 to 180; 0 when one has no length.</summary>
    public static float Between(Vector2 a, Vector2 b) =>
        Between(Vector2.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <inheritdoc cref="Between(Vector2, Vector2)"/>
    public static float Between(Vector3 a, Vector3 b) =>
        Between(Vector3.Dot(a, b), a.LengthSquared() * b.LengthSquared());

    /// <summary>The angle from a to b, positive to the left as seen on the plane (from +x towards +y).</summary>
    public static float Signed(Vector2 from, Vector2 to) =>
        from.X * to.Y - from.Y * to.X < 0 ? -Between(from, to) : Between(from, to);

    /// <summary>The angle from a to b, positive when the turn goes about the axis: with the axis up, to the right.</summary>
    public static float Signed(Vector3 from, Vector3 to, Vector3 axis) =>
        Vector3.Dot(axis, Vector3.Cross(from, to)) < 0 ? -Between(from, to) : Between(from, to);

    /// <summary>The shorter way from one heading to another, above -180 up to 180.</summary>
    public static float Delta(float from, float to)
    {
        var turn = Numbers.Repeat(to - from, 360);
        return turn > 180 ? turn - 360 : turn;
    }

    /// <summary>Blends two headings along the shorter way.</summary>
    public static float Lerp(float from, float to, float t) => from + Delta(from, to) * t.Clamp01();

    public static float MoveTowards(float from, float to, float step)
    {
        var turn = Delta(from, to);
        return MathF.Abs(turn) <= step ? to : from + MathF.Sign(turn) * step;
    }

    static float Between(float dot, float lengthsSquared) =>
        lengthsSquared < 1e-30f ? 0 : MathF.Acos(Math.Clamp(dot / MathF.Sqrt(lengthsSquared), -1, 1)) * ToDegrees;

    static double Degrees(double radians) => radians * (180 / Math.PI);

    static float Wrap(double degrees)
    {
        if (Math.Abs(degrees) < Noise) return 0;
        var wrapped = (float)(degrees < 0 ? degrees + 360 : degrees);
        return wrapped >= 360 ? 0 : wrapped;
    }
}

namespace WrackleGame;

/// <summary>Tells how a thing speeds up from its last few poses; every watched thing has its own.</summary>
public sealed class MotionSampler(int samples)
{
    readonly int _samples = Math.Max(samples, 3);
    readonly List<(float Time, Vector3 Pose)> _positions = [];
    readonly List<(float Time, Quaternion Pose)> _rotations = [];

    /// <summary>Takes the position of this frame; answers once there are enough of them.</summary>
    public bool LinearAcceleration(out Vector3 vector, Vector3 position) =>
        TryMeasure(_positions, position, (from, to) => to - from, out vector);

    /// <summary>Takes the rotation of this frame; the answer is in degrees.</summary>
    public bool AngularAcceleration(out Vector3 vector, Quaternion rotation) =>
        TryMeasure(_rotations, rotation, TurnBetween, out vector);

    /// <summary>The mean change of speed from sample to sample, over the time that all of them took.</summary>
    bool TryMeasure<T>(List<(float Time, T Pose)> taken, T pose, Func<T, T, Vector3> change, out Vector3 vector)
    {
        vector = Vector3.Zero;
        if (taken.Count == _samples) taken.RemoveAt(0);
        taken.Add((Clock.Now, pose));
        if (taken.Count < _samples) return false;
        for (var i = 1; i < taken.Count; i++)
            if (taken[i].Time == taken[i - 1].Time) return false;
        vector = (Speed(^2, ^1) - Speed(0, 1)) / (_samples - 2) / (taken[^1].Time - taken[0].Time);
        return true;

        Vector3 Speed(Index from, Index to) => change(taken[from].Pose, taken[to].Pose) / (taken[to].Time - taken[from].Time);
    }

    static Vector3 TurnBetween(Quaternion from, Quaternion to) => Math3d.RotDiffToSpeedVec(Math3d.SubtractRotation(to, from), 1);
}

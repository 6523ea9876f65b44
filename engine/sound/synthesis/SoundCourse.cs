namespace Keel;

/// <summary>A course over time written as a few numbers, spread evenly from beginning to end.</summary>
static class SoundCourse
{
    /// <param name="points">at least one</param>
    /// <param name="time">from 0 to 1</param>
    public static float At(float[] points, float time)
    {
        if (points.Length == 1) return points[0];
        var place = Math.Clamp(time, 0, 1) * (points.Length - 1);
        var index = Math.Min((int)place, points.Length - 2);
        return points[index] + (points[index + 1] - points[index]) * (place - index);
    }
}

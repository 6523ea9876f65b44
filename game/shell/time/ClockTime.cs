namespace WrackleGame;

/// <summary>What the town's clock shows, in whole tens of minutes: a running count would only flicker.</summary>
/// <param name="Minutes">Since the midnight before the day began, so never 0; 0 where nobody wrote it down.</param>
public readonly record struct ClockTime(int Minutes)
{
    const int MinutesOfDay = 24 * 60;

    /// <summary>The day begins with the sun already up.</summary>
    const int Dawn = 6 * 60;

    public float DayProgress => (float)(Minutes - Dawn) / MinutesOfDay;

    public static ClockTime At(float dayProgress) => new(Dawn + (int)(dayProgress.Clamp01() * MinutesOfDay / 10) * 10);

    public override string ToString() => $"{Minutes / 60 % 24}:{Minutes % 60:00}";
}

namespace WrackleGame;

/// <summary>Warns of it wherever somebody may be sent to swim.</summary>
public static class FoulWater
{
    /// <summary>The town lies in it, and so do all places that its drifters swim to.</summary>
    public static bool IsHere =>
        WorldManager.TryReturnCurrentRegion(out var region) && region.PollutionLevel != PollutionLevels.None;

    public static string Warning => Texts.Get("Region_FoulWater");

    /// <summary>What is said of swimming, and in foul water what comes of it.</summary>
    public static string Warn(string text) => !IsHere ? text : text == "" ? Warning : $"{text}\n{Warning}";
}

/// <summary>Of a button that sends swimmers.</summary>
public sealed class SwimmingTooltip : Tooltip
{
    protected override string ParsedText() => FoulWater.Warn(base.ParsedText());
}

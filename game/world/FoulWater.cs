namespace WrackleGame;

/// <summary>Warns of it wherever somebody may be sent to swim.</summary>
public static class FoulWater
{
    /// <summary>The town lies in it, and so do all places that its drifters swim to.</summary>
    public static bool IsHere =>
        WorldManager.TryReturnCurrentRegion(out var region) && region.PollutionLevel != PollutionLevels.None;

    public static string Warning => Texts.Get("Region_FoulWater");
}

/// <summary>Of a button that sends swimmers.</summary>
public sealed class SwimmingTooltip : Tooltip
{
    protected override string ParsedText() =>
        FoulWater.IsHere ? $"{base.ParsedText()}\n{FoulWater.Warning}" : base.ParsedText();
}

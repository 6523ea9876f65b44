namespace WrackleGame;

/// <summary>Offers the move to the next region, and names its cost.</summary>
public sealed class MoveRegionTooltipButton : TooltipButton
{
    public static string WithCost(string text) => text.Replace(
        "%BIOME_COST%", $"<b>{GameplaySettings.ReturnNextBiomeEnergyCost():F0}</b>", StringComparison.OrdinalIgnoreCase);

    protected override string ReturnTooltip() => WithCost(base.ReturnTooltip());
}

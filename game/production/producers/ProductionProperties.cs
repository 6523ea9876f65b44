namespace WrackleGame;

/// <summary>What a workshop or a farm can make, and what it needs for that.</summary>
public sealed class ProductionProperties : Asset
{
    [Authored] public Producer.Type Type;
    [Authored] public ProjectProperties? ProductionProject;
    [Authored] public int ExportCapacity = 10;
    [Authored] public int SlotAmount = 6;
    [Authored] public List<ProductionRecipeProperties> Recipes = [];
    /// <summary>For each second of work.</summary>
    [Authored] public float EnergyCost;
    /// <summary>Burnt where there is no grid.</summary>
    [Authored] public ItemProperties? EnergyItem;

    /// <summary>A farm holds one harvest of all its slots.</summary>
    public int GetExportCapacity() => Type == Producer.Type.Farm && Recipes is [{ ProducedItems: [var crop, ..] }, ..]
        ? crop.Amount * SlotAmount
        : ExportCapacity;
}

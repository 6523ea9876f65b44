namespace WrackleGame;

/// <summary>What a workshop or a farm can make, and what it needs for that.</summary>
public sealed class ProductionProperties : Asset, IChecked
{
    [Authored] public Producer.Type Type;
    /// <summary>A workshop's job. Its duty may also supply and empty the building.</summary>
    [Authored] public ProjectProperties? ProductionProject;
    [Authored] public int ExportCapacity = 10;
    [Authored] public int SlotAmount = 6;
    /// <summary>A new farm starts on its first recipe without waiting for the player.</summary>
    [Authored] public bool AutomaticallyStart;
    [Authored] public List<ProductionRecipeProperties> Recipes = [];
    /// <summary>For each second of work.</summary>
    [Authored] public float EnergyCost;
    /// <summary>Burnt where there is no grid.</summary>
    [Authored] public ItemProperties? EnergyItem;
    [Authored("productionSound")] public SoundEvent? TonalEventReference_Production;
    [Authored("completedSound")] public SoundEvent? TonalEventReference_FarmItemCompleted;

    /// <summary>In this run: on the easier difficulty stoves burn nothing.</summary>
    public bool NeedsEnergy => EnergyCost > 0 && (EnergyItem is null || ProducerEnergy.DoStovesBurnFuel);

    /// <summary>Seconds of work that one piece of its fuel lasts; 0 where it burns none.</summary>
    public float FuelBurnTime => EnergyItem is { } fuel && NeedsEnergy ? fuel.Calories / EnergyCost : 0;

    /// <summary>A farm holds one harvest of all its slots.</summary>
    public int GetExportCapacity() => Type == Producer.Type.Farm && Recipes is [{ ProducedItems: [var crop, ..] }, ..]
        ? crop.Amount * SlotAmount
        : ExportCapacity;

    public IEnumerable<string> FindFaults()
    {
        var isFarm = Type == Producer.Type.Farm;
        if (Recipes.Count == 0) yield return "it has no recipe";
        if (!isFarm && ProductionProject is null && Recipes.Exists(recipe => recipe.RequiresPerson))
            yield return "its recipes need a drifter, but it has no production project";
        if (EnergyItem is { } fuel && (!fuel.Tags.HasFlag(Item.Tags.Energy) || fuel.Calories <= 0))
            yield return $"its fuel '{fuel.Name}' needs the tag Energy and calories";
        foreach (var recipe in Recipes)
        {
            if (recipe.ProducedItems.Sum(made => made.Amount) > GetExportCapacity())
                yield return $"one batch of '{recipe.Name}' is more than its export holds";
            if (isFarm && recipe.RecipeVisualPrefabs.Count == 0) yield return $"'{recipe.Name}' has no look for its slot";
        }
    }
}

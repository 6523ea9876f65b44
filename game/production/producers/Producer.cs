namespace WrackleGame;

/// <summary>A workshop or a farm: it offers recipes, and what it has made waits in its export partition for haulers.</summary>
public sealed partial class Producer : BuildableExtendableBase, IItemProducer
{
    public enum Type { Workshop = 0, Farm = 1 }

    [Authored] ProductionProperties _properties = null!;
    /// <summary>Duties that may supply and empty it, beside that of its production project.</summary>
    [Authored] AssignmentType _additionalAssignmentType;

    readonly List<ItemProperties> _producedItems = [];

    public ProductionProperties Properties => _properties;

    public List<Recipe> Recipes { get; } = [];

    public IReadOnlyList<ItemProperties> ProducedItems => _producedItems;

    public bool IsProducingItems { get; set; }

    /// <summary>It waits for the drifter that brings its ingredients, and starts no recipe meanwhile.</summary>
    public bool IsBlockedByImport { get; set; }
    public ResourceProvider? ExportResourceProvider { get; private set; }

    public override void Initialize(Buildable buildable, bool restored)
    {
        base.Initialize(buildable, restored);
        Recipes.AddRange(_properties.Recipes.Select((definition, index) => new Recipe(this, index, definition)));
        _producedItems.AddUniqueRange(Recipes.SelectMany(recipe => recipe.ProducedItems).Select(made => made.ItemProperties));
        buildable.Community.AddProducer(this);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Import);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Export, _properties.GetExportCapacity());

        var duties = _additionalAssignmentType | (_properties.ProductionProject?.AssignmentType ?? AssignmentType.None);
        // A harvest that would pass the limit stays on the field; what a workshop has made is always stored.
        var limiter = _properties.Type == Type.Farm ? GameManager.ResourceManager : null;
        ExportResourceProvider = ResourceProvider.Get(buildable, SubInventoryType.Export, limiter, duties);
        foreach (var kind in _producedItems) Community.PlayerCommunity?.AddFoundItem(kind);
    }

    public override void Finish(bool restored)
    {
        base.Finish(restored);
        if (ExportResourceProvider is { RegisteredCommunity: null }) ExportResourceProvider.Register();
    }

    public override void Remove()
    {
        base.Remove();
        ExportResourceProvider?.Unregister();
        Buildable.Community.RemoveProducer(this);
    }

    public bool IsProducerOf(ProductionRecipeProperties recipe) => _properties.Recipes.Contains(recipe);

    public int GetItemsInProductionCount(ItemProperties itemProperties) => Recipes.Sum(recipe =>
        recipe.InProgress * recipe.ProducedItems.Sum(made => made.ItemProperties == itemProperties ? made.Amount : 0));
}

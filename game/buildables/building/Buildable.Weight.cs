namespace WrackleGame;

/// <summary>What the building adds to the town: weight, beauty and the effects of its modules.</summary>
public sealed partial class Buildable
{
    static readonly SubInventoryType[] StockTypes =
        [SubInventoryType.Storage, SubInventoryType.Import, SubInventoryType.Export, SubInventoryType.Liquid];

    bool WeighsItems => _weightMode == BuildableSettings.WeightModes.Items;

    public float ReturnWeight()
    {
        if (_properties.IgnoreWeight) return 0;
        if (WeighsItems) return Inventory.ReturnWeight();
        var weight = _properties.Weight;
        foreach (var extension in _buildableExtendables) weight += extension.ReturnWeight();
        return weight * ReturnModifier(ModifierType.Weight);
    }

    /// <summary>How much heavier it gets with that fitted; below 0 for what makes it lighter.</summary>
    public float ReturnAddedWeight(ModuleProperties module)
    {
        if (_properties.IgnoreWeight || WeighsItems) return 0;
        module.TryGetModifier(ModifierType.Weight, out var share);
        var factor = ReturnModifier(ModifierType.Weight);
        return (ReturnWeight() / factor + module.Weight) * (factor + share) - ReturnWeight();
    }

    public float ReturnConstructionWeight() => WeighsItems
        ? Inventory.ReturnWeight(SubInventoryType.Resources) + Inventory.ReturnWeight(SubInventoryType.Composition)
        : ReturnWeight();

    public float ReturnStorageWeight() => WeighsItems ? StockTypes.Sum(type => Inventory.ReturnWeight(type)) : 0;

    /// <summary>The factor by which its modules scale that figure.</summary>
    public float ReturnModifier(ModifierType type) => _moduleManager.OrNull()?.ReturnModifier(type) ?? 1;

    /// <summary>What it is made of when it is whole, with its modules.</summary>
    public CountedItemProperty[] ReturnMaterials() =>
    [
        .. _properties.RequiredResources.Concat(_moduleManager.OrNull()?.ReturnParts() ?? [])
            .GroupBy(entry => entry.ItemProperties, entry => entry.Amount)
            .Select(kind => new CountedItemProperty(kind.Key, kind.Sum())),
    ];

    public bool HasActiveModule(ModuleProperties module) => _moduleManager.Exists() && _moduleManager.IsActiveModule(module);

    public int ReturnBeautyScore() => _properties.BeautyScore + (ReturnExtendable<DecorationSlots>()?.BeautyScore ?? 0);
}

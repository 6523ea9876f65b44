namespace WrackleGame;

/// <summary>A place that drifters take apart item by item: a marker's circle of debris, or a landmark.</summary>
public interface ISalvageTarget
{
    /// <summary>The kinds that it can give, and whether the player wants each.</summary>
    Dictionary<ItemProperties, bool> ItemFilter { get; }

    /// <summary>Those that the player wants from there and nobody is on the way to.</summary>
    IEnumerable<ItemProperties> WaitingKinds => [];

    /// <summary>Adds the nearest items to the drifter's load for as long as they fit.</summary>
    void PopulateItemsToHaul(ProjectAssignment assignment);

    /// <summary>A slot for each kind that is to be had; answers how many.</summary>
    int PopulateItemList(Itemlist itemList);

    void ToggleItemFilter(ItemProperties itemProperties);

    bool ReturnIsItemFilterToggled(ItemProperties itemProperties);

    ProjectBlocker ReturnProjectBlockers(Project project);

    bool ReturnIsSalvageableItem(Item item);

    /// <summary>A drifter set out for the item and found no way to it.</summary>
    void ReportBarred(Item item) { }

    bool ReturnHasSalvageableItems(Project project, Agent agent);

    bool ReturnIsSalvaged();

    float ReturnSalvageItemExperience(Item item);
}

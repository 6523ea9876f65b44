namespace WrackleGame;

/// <summary>Where a kind comes from and what it is good for, as its tooltip and its page in the guide tell it.</summary>
public sealed class ItemSources
{
    static readonly PerProcess<Dictionary<ItemProperties, ItemSources>> Known = new(() => []);

    readonly ItemProperties _kind;

    /// <summary>The buildings that make, grow or fish the kind.</summary>
    public BuildableProperties[] Makers { get; }

    /// <summary>The debris and landmarks that hold the kind.</summary>
    public string[] Places { get; }

    ItemSources(ItemProperties kind)
    {
        _kind = kind;
        var isCrop = Assets.All<CropDecorationProperties>().Any(crop => crop.Yield.ItemProperties == kind);
        var isFish = kind.HasAnyTag(Item.Tags.FishMarker);
        Makers = Array.FindAll(BuildableSettings.Current.Buildables, building => building.ShowInSurvivalGuide
            && (building.Prefab.Get<Producer>()?.ReturnProducesItem(kind) == true
                || building.Prefab.Get<AquaFarm>()?.Breeds(kind) == true
                || isFish && building.Prefab.Get<Salvager>()?.Kinds.Contains(kind) == true
                || isCrop && building.Prefab.Get<DecorationSlots>()?.AcceptsDecorationType(DecorationType.Crop) == true));
        var patches = Assets.All<PointOfInterestProperties>().Where(patch => patch.PossibleKinds.Contains(kind));
        var landmarks = Assets.All<LandmarkBehaviour>().Where(landmark => CountIn(landmark) > 0);
        Places = [.. patches.Select(patch => patch.Title.Text).Concat(landmarks.Select(landmark => landmark.Name)).Distinct()];

        int CountIn(LandmarkBehaviour landmark)
        {
            var contents = new InventoryAuditor();
            landmark.CountItems(contents);
            return contents.ReturnItemCount(kind);
        }
    }

    public static ItemSources Of(ItemProperties kind)
    {
        if (!Known.Value.TryGetValue(kind, out var sources)) Known.Value[kind] = sources = new(kind);
        return sources;
    }

    public string Describe() => DescribeProducts() + DescribeOrigin();

    /// <summary>Where the kind comes from, for whoever lacks it.</summary>
    public string DescribeOrigin() => DescribeMakers() + Line(ItemSettings.Current.FoundInText, Places);

    /// <summary>
    /// Names the makers that the town can build; while it can build none, the first, with a remark that says so.
    /// </summary>
    string DescribeMakers()
    {
        var usable = Makers.Where(building => building.IsUnlocked()).Select(building => building.Name);
        return Line(ItemSettings.Current.MadeInText, usable.Any() ? usable : Makers.Take(1).Select(building =>
            ItemSettings.Current.NotResearchedText.Text.Replace("%NAME%", building.Name, StringComparison.Ordinal)));
    }

    string DescribeProducts() => Line(ItemSettings.Current.MadeIntoText, Assets.All<ProductionRecipeProperties>()
        .Where(recipe => recipe.ReturnUsesItem(_kind)).SelectMany(recipe => recipe.ProducedItems)
        .Select(product => product.ItemProperties.LocalizedName).Distinct());

    static string Line(TermRef text, IEnumerable<string> names) => names.Any()
        ? "\n" + text.Text.Replace("%NAMES%", string.Join(", ", names), StringComparison.Ordinal)
        : "";
}

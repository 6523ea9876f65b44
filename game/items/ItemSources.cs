namespace WrackleGame;

/// <summary>Where a kind comes from and what it is good for, as its tooltip and its page in the guide tell it.</summary>
public sealed class ItemSources
{
    static readonly PerProcess<Dictionary<ItemProperties, ItemSources>> Known = new(() => []);

    readonly ItemProperties _kind;
    readonly TermRef[] _patches;
    readonly LandmarkBehaviour[] _landmarks;

    /// <summary>What makes or grows it.</summary>
    public BuildableProperties[] Makers { get; }

    /// <summary>What takes it out of the sea where the town lies.</summary>
    public BuildableProperties[] Fishers { get; }

    /// <summary>With which drifters are sent out for it. A swimmer's can be used from the first day on.</summary>
    public MarkerAction[] Buoys { get; }

    /// <summary>The debris and landmarks that hold it.</summary>
    public IEnumerable<string> Places =>
        _patches.Select(patch => patch.Text).Concat(_landmarks.Where(IsInThisSea).Select(landmark => landmark.Name));

    /// <summary>What it is fuel for. A game's rules decide which workshops burn anything.</summary>
    public BuildableProperties[] Burners => !_kind.HasAnyTag(Item.Tags.Fuel) ? [] : Array.FindAll(
        BuildableSettings.Current.Buildables, building => building.ShowInSurvivalGuide && building.Prefab.Fuel == _kind);

    /// <summary>It is found nowhere, and only somebody whom the story sends knows how to make it.</summary>
    public bool NeedSpecialist { get; }

    ItemSources(ItemProperties kind)
    {
        _kind = kind;
        var isCrop = Assets.All<CropDecorationProperties>().Any(crop => crop.Yield.ItemProperties == kind);
        Makers = Array.FindAll(BuildableSettings.Current.Buildables, Makes);
        Fishers = Array.FindAll(BuildableSettings.Current.Buildables, building => building.ShowInSurvivalGuide
            && building.Prefab.Get<Salvager>()?.SalvageableCategories.Any(category => category.Accepts(kind)) == true);

        // What a quest puts into the sea is for the story to tell of.
        var errands = Assets.All<QuestProperties>().SelectMany(quest => quest.Variables).OfType<POIVariable>();
        var patches = Assets.All<PointOfInterestProperties>()
            .Where(patch => patch.PossibleKinds.Contains(kind) && errands.All(errand => errand.Kind != patch));
        var landmarks = Assets.All<LandmarkBehaviour>().Where(landmark => Holds(landmark, kind));
        (_patches, _landmarks) = ([.. patches.Select(patch => patch.Title).Distinct()], [.. landmarks]);
        Buoys = _patches.Length == 0 ? []
            : [.. Assets.All<MarkerAction>().Where(buoy => kind.HasAllTags(buoy.Properties.AllowedItemTags))];

        var recipes = Makers.SelectMany(building => building.Prefab.Get<Producer>()?.Properties.Recipes ?? [])
            .Where(recipe => recipe.ReturnProducesItem(kind)).ToList();
        NeedSpecialist = _patches.Length + _landmarks.Length == 0 && recipes.Count > 0
            && recipes.TrueForAll(recipe => recipe.NeedsSpecialist);

        bool Makes(BuildableProperties building) => building.ShowInSurvivalGuide
            && (building.Prefab.Get<Producer>()?.Properties.Recipes.Exists(recipe => recipe.CanProduceItem(kind)) == true
                || building.Prefab.Get<AquaFarm>()?.Breeds(kind) == true
                || isCrop && building.Prefab.Get<DecorationSlots>()?.AcceptsDecorationType(DecorationType.Crop) == true);
    }

    public static ItemSources Of(ItemProperties kind)
    {
        if (!Known.Value.TryGetValue(kind, out var sources)) Known.Value[kind] = sources = new(kind);
        return sources;
    }

    public string Describe() => DescribeMakers()
        + Line(ItemSettings.Current.FishedOutByText, NameUsableFishers())
        + Line(ItemSettings.Current.FoundInText, Places);

    public string DescribeUses() => Line(ItemSettings.Current.FuelForText, NameUsable(Burners))
        + Line(ItemSettings.Current.MadeIntoText, NameUsable(FindProducts()));

    /// <param name="except">What it is needed for: nobody gets his first kelp from the kelp lines that are made of it.</param>
    public string DescribeMakers(IPlaceable? except = null) =>
        Line(ItemSettings.Current.MadeInText, NameUsable(Makers.Where(building => building != except)));

    IEnumerable<string> NameUsableFishers()
    {
        var buoys = Buoys.Where(buoy => buoy.IsInteractable).Select(buoy => buoy.Properties.Title.Text);
        return !buoys.Any() ? NameUsable(Fishers)
            : buoys.Concat(Fishers.Where(building => building.IsUnlocked()).Select(building => building.Name));
    }

    /// <summary>What anybody can make of it, and where. A game's rules decide what a recipe takes.</summary>
    IEnumerable<(BuildableProperties Building, string Name)> FindProducts() =>
        from building in BuildableSettings.Current.Buildables
        where building.ShowInSurvivalGuide
        from recipe in building.Prefab.Get<Producer>()?.Properties.Recipes ?? []
        where !recipe.NeedsSpecialist && recipe.ReturnUsesItem(_kind)
        from product in recipe.ProducedItems
        select (building, product.ItemProperties.LocalizedName);

    static IEnumerable<string> NameUsable(IEnumerable<BuildableProperties> buildings) =>
        NameUsable(buildings.Select(building => (building, building.Name)));

    /// <summary>
    /// Those whose building the town can build. While it can build none, the first of them, with a remark that says so.
    /// </summary>
    static IEnumerable<string> NameUsable(IEnumerable<(BuildableProperties Building, string Name)> entries)
    {
        var usable = entries.Where(entry => entry.Building.IsUnlocked()).Select(entry => entry.Name).Distinct();
        return usable.Any() ? usable : entries.Take(1).Select(entry =>
            ItemSettings.Current.NotResearchedText.Text.Replace("%NAME%", entry.Name, StringComparison.Ordinal));
    }

    static string Line(TermRef text, IEnumerable<string> names) => names.Any()
        ? "\n" + text.Text.Replace("%NAMES%", string.Join(", ", names), StringComparison.Ordinal)
        : "";

    /// <summary>Gulls come only with the story, and their rocks with them.</summary>
    static bool IsInThisSea(LandmarkBehaviour landmark) =>
        landmark.PrimaryLandmarkFeature != LandmarkFeature.Animals || TechTreeRequirement.OnlyInStory is null;

    static bool Holds(LandmarkBehaviour landmark, ItemProperties kind)
    {
        var contents = new InventoryAuditor();
        landmark.CountItems(contents);
        // A landmark that a quest is about is for the story to tell of.
        return contents.ReturnItemCount(kind) > 0 && !contents.CountedItems.Exists(entry => entry.ItemProperties.IsQuestItem);
    }
}

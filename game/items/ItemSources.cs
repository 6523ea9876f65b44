namespace WrackleGame;

/// <summary>Where a kind comes from, as its tooltip tells it: what makes or grows it, and where it is found.</summary>
public sealed class ItemSources
{
    static readonly PerProcess<Dictionary<ItemProperties, ItemSources>> Known = new(() => []);

    readonly TermRef[] _makers, _places;

    ItemSources(ItemProperties kind)
    {
        var isCrop = Assets.All<CropDecorationProperties>().Any(crop => crop.Yield.ItemProperties == kind);
        _makers = [.. BuildableSettings.Current.Buildables.Where(Makes).Select(building => building.NameLocalizedString)];

        var patches = Assets.All<PointOfInterestProperties>().Where(patch => patch.PossibleKinds.Contains(kind));
        var landmarks = Assets.All<LandmarkBehaviour>().Where(landmark => Holds(landmark, kind));
        _places = [.. patches.Select(patch => patch.Title).Distinct(), .. landmarks.Select(landmark => landmark.NameTerm)];

        bool Makes(BuildableProperties building) => building.ShowInSurvivalGuide
            && (building.Prefab.Get<Producer>()?.ReturnProducesItem(kind) == true
                || isCrop && building.Prefab.Get<DecorationSlots>()?.AcceptsDecorationType(DecorationType.Crop) == true);
    }

    public static ItemSources Of(ItemProperties kind)
    {
        if (!Known.Value.TryGetValue(kind, out var sources)) Known.Value[kind] = sources = new(kind);
        return sources;
    }

    public string Describe()
    {
        var settings = ItemSettings.Current;
        return Line(settings.MadeInText, _makers) + Line(settings.FoundInText, _places);
    }

    static string Line(TermRef text, TermRef[] names) => names.Length == 0
        ? ""
        : "\n" + text.Text.Replace("%NAMES%", string.Join(", ", names.Select(name => name.Text)), StringComparison.Ordinal);

    static bool Holds(LandmarkBehaviour landmark, ItemProperties kind)
    {
        var contents = new InventoryAuditor();
        landmark.CountItems(contents);
        // A landmark that a quest is about is for the story to tell of.
        return contents.ReturnItemCount(kind) > 0 && !contents.CountedItems.Exists(entry => entry.ItemProperties.IsQuestItem);
    }
}

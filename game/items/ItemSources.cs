namespace WrackleGame;

/// <summary>Where a kind comes from, as its tooltip tells it: what makes it, and where it is found.</summary>
public sealed class ItemSources
{
    /// <summary>The first few are enough to go by; the survival guide has the rest.</summary>
    const int MostNamed = 3;

    static readonly PerProcess<Dictionary<ItemProperties, ItemSources>> Known = new(() => []);

    readonly TermRef[] _makers, _places;

    ItemSources(ItemProperties kind)
    {
        var buildings = BuildableSettings.Current.Buildables
            .Where(building => building.ShowInSurvivalGuide && building.Prefab.Get<Producer>()?.ReturnProducesItem(kind) == true);
        var crops = Assets.All<CropDecorationProperties>().Where(crop => crop.Yield.ItemProperties == kind);
        _makers = [.. buildings.Concat<PlaceableProperties>(crops).Select(maker => maker.NameLocalizedString)];

        var patches = Assets.All<PointOfInterestProperties>().Where(patch => patch.PossibleKinds.Contains(kind));
        var landmarks = Assets.All<LandmarkBehaviour>().Where(landmark => Holds(landmark, kind));
        // What a quest is about is for the story to tell.
        _places = kind.IsQuestItem
            ? []
            : [.. patches.Select(patch => patch.Title), .. landmarks.Select(landmark => landmark.NameTerm)];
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
        : "\n" + text.Text.Replace("%NAMES%", string.Join(", ", names.Take(MostNamed).Select(name => name.Text)),
            StringComparison.Ordinal);

    static bool Holds(LandmarkBehaviour landmark, ItemProperties kind)
    {
        var contents = new InventoryAuditor();
        landmark.CountItems(contents);
        return contents.ReturnItemCount(kind) > 0;
    }
}

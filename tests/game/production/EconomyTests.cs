using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The content as one economy. Whatever brings a new source or use of items joins it here.</summary>
public sealed class EconomyTests : GameTest
{
    readonly HashSet<ItemProperties> _obtainable = [];
    readonly HashSet<PlaceableProperties> _built = [];

    static GameSettings Rules => Assets.Get<GameSettings>("game");

    static IEnumerable<ItemProperties> Kinds => Rules.ItemSettings.ItemProperties.Except([Rules.ItemSettings.EnergyItem!]);

    static IEnumerable<PlaceableProperties> Placeables =>
        [.. Rules.BuildableSettings.Buildables, .. Rules.BuildableSettings.Decorations];

    static IEnumerable<LandmarkSalvageable> Heaps => Assets.All<ActionsBehaviour>()
        .SelectMany(landmark => landmark.LandmarkPrefab.GetAllInChildren<LandmarkSalvageable>(includeInactive: true));

    [Fact]
    public void Whatever_a_column_of_the_tech_tree_unlocks_can_be_paid_for_by_then_and_every_item_can_be_had()
    {
        _obtainable.UnionWith(KindsOf(Rules.SessionSettings.StartingScenario.StartingResources));
        _obtainable.UnionWith(Assets.All<PointOfInterestProperties>().SelectMany(patch => patch.PossibleKinds));
        var columns = Rules.TechTree.Nodes.Select(node => node.Position.X).Prepend(-1).Distinct().Order();
        foreach (var column in columns)
        {
            var unknown = Rules.TechTree.Nodes.Where(node => node.Position.X > column)
                .SelectMany(node => node.Unlockables).ToList();
            bool IsKnown(Unlockable thing) => !unknown.Exists(locked => locked.Contains(thing));

            while (MakeAllThatCanBeMade(IsKnown)) { }
            var town = column < 0 ? "a new town" : $"a town with column {column} of the tech tree";
            var unpaid = Placeables.Where(IsKnown).Except(_built).ToList();
            Assert.True(unpaid.Count == 0, $"Nothing that {town} can reach pays for {string.Join(", ", unpaid)}");
            Assert.DoesNotContain(Assets.All<ModuleProperties>(), module => IsKnown(module) && !CanPay(module.BaseCost));
        }
        Assert.Contains(Assets.Get<BuildableProperties>("ozone_shield"), _built);
        // What only a specialist makes may come last.
        var recipes = Assets.All<ProductionRecipeProperties>().ToList();
        Assert.DoesNotContain(recipes, recipe => !CanPay(recipe.RequiredItems));
        Assert.Empty(Kinds.Except(_obtainable).Except(KindsOf(recipes.SelectMany(recipe => recipe.ProducedItems))));
    }

    [Fact]
    public void Every_item_has_a_use()
    {
        ItemProperties?[] used =
        [
            .. KindsOf(Placeables.SelectMany(thing => thing.RequiredResources)),
            .. KindsOf(Assets.All<ModuleProperties>().SelectMany(module => module.BaseCost)),
            .. KindsOf(Assets.All<ProductionRecipeProperties>().SelectMany(recipe => recipe.RequiredItems)),
            .. Assets.All<ProductionProperties>().Select(producer => producer.EnergyItem),
            .. Assets.All<FishProperties>().Select(fish => fish.FeedItemProperties),
            .. Assets.All<Disease>().Select(disease => disease.Medication),
            .. Kinds.Where(kind => kind.HasAnyTag(Item.Tags.Food | Item.Tags.Drink)),
            Rules.GameplaySettings.StudyItem,
        ];
        Assert.Empty(Kinds.Except(used));
    }

    [Fact]
    public void Every_recipe_is_offered_somewhere_and_can_be_unlocked()
    {
        var offered = Placeables.SelectMany(thing => ProductionOf(thing)?.Recipes ?? []);
        Assert.Empty(Assets.All<ProductionRecipeProperties>().Except(offered));
        Assert.DoesNotContain(offered, recipe => recipe is { RequiresUnlock: true, UnlockConditions.Count: 0 });
    }

    /// <summary>One round; true while it brings something new.</summary>
    bool MakeAllThatCanBeMade(Func<Unlockable, bool> isKnown)
    {
        var before = _obtainable.Count + _built.Count;
        _built.UnionWith(Placeables.Where(thing => isKnown(thing) && CanPay(thing.RequiredResources)));
        _obtainable.UnionWith(KindsOf(Heaps.Where(CanOpen).SelectMany(heap => heap.ReturnAssetComposition())));
        _obtainable.UnionWith(_built.OfType<CropDecorationProperties>().Select(crop => crop.Yield.ItemProperties));
        foreach (var producer in _built.Select(ProductionOf).OfType<ProductionProperties>())
        {
            if (producer.EnergyItem is { } fuel && !_obtainable.Contains(fuel)) continue;
            foreach (var recipe in producer.Recipes.Where(CanMake)) _obtainable.UnionWith(KindsOf(recipe.ProducedItems));
        }
        return _obtainable.Count + _built.Count > before;
    }

    // Nothing may hang on a specialist, who need never come.
    bool CanMake(ProductionRecipeProperties recipe) => CanPay(recipe.RequiredItems) && recipe.UnlockConditions
        .All(condition => condition is BuildableCondition needed && _built.Contains(needed.BuildableProperties));

    bool CanOpen(LandmarkSalvageable heap) =>
        (heap.Category?.RequiredItem.ItemProperties is not { } key || _obtainable.Contains(key))
        && (heap.Category?.RequiredBuildable is not { } building || _built.Contains(building));

    bool CanPay(IEnumerable<CountedItemProperty> cost) => _obtainable.IsSupersetOf(KindsOf(cost));

    static ProductionProperties? ProductionOf(PlaceableProperties thing) =>
        (thing as BuildableProperties)?.Prefab.Get<Producer>()?.Properties;

    static IEnumerable<ItemProperties> KindsOf(IEnumerable<CountedItemProperty> amounts) =>
        amounts.Select(amount => amount.ItemProperties);
}

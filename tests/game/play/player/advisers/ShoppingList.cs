using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// How much of each kind the town wants to have: for living, for the next buildings, and for making what those take.
/// </summary>
sealed class ShoppingList : Adviser
{
    /// <summary>Ingredients are laid in for so many batches at most; the stores are too small for more.</summary>
    const int BatchesAhead = 6;
    const int MostOfATreasure = 48;

    /// <summary>How each kind is made, the better way first.</summary>
    static readonly string[] Ways =
    [
        "mill_planks", "saw_planks", "twist_rope", "weave_canvas", "burn_charcoal", "sweat_tar", "shell_bricks", "forge_fittings",
        "blow_glass", "forge_tools", "wind_coil", "roll_plating", "solder_circuits", "mix_rocket_fuel", "press_salt", "boil_salt",
        "mix_salve", "brew_tonic", "bind_book", "chop_feed", "chit_potato", "save_tomato_seed", "save_herb_seed",
    ];

    /// <summary>What floats in most waters.</summary>
    static readonly string[] Debris = ["driftwood", "old_net", "bottles", "kelp", "mussels", "scrap"];

    /// <summary>What has to be taken where it is found, long before it is needed.</summary>
    static readonly string[] Treasures =
        ["bricks", "copper", "circuits", "oil", "star_core", "potato_seed", "tomato_seed", "herb_seed"];

    readonly Dictionary<ItemProperties, int> _wanted = [], _welcome = [];
    readonly HashSet<ItemProperties> _awaited = [];
    readonly List<ProductionRecipeProperties> _ways = [.. Ways.Select(Assets.Get<ProductionRecipeProperties>)];
    readonly HashSet<ProductionRecipeProperties> _offered =
    [
        .. All<Producer>().SelectMany(producer => producer.Recipes).Where(recipe => recipe.IsUnlocked())
            .Select(recipe => recipe.Properties),
    ];

    public int Wanted(ItemProperties kind) => _wanted.GetValueOrDefault(kind);

    public int Lacking(ItemProperties kind) => Math.Max(0, Wanted(kind) - Stock(kind));

    /// <summary>How many are worth fetching where they lie, though nobody waits for them.</summary>
    public int WorthFetching(ItemProperties kind) =>
        Math.Max(0, Math.Max(Wanted(kind), _welcome.GetValueOrDefault(kind)) - Stock(kind));

    /// <summary>The last few items that a building waits for are worth as much as a good load of anything else.</summary>
    public float Relief(ItemProperties kind, float found) =>
        IsAwaited(kind) ? 25 * Math.Min(4, found) : Lacking(kind) == 0 ? 0 : 20 * Math.Min(1, found / Lacking(kind));

    public string[] AwaitedDebris => [.. _awaited.Where(IsRareDebris).Select(kind => kind.Name)];

    /// <summary>A treasure or some debris without which a building can't be begun.</summary>
    public bool IsAwaited(ItemProperties kind) => _awaited.Contains(kind);

    /// <summary>Notes the treasures for want of which the town can't get this.</summary>
    public void Await(CountedItemProperty cost)
    {
        if (CanGet(cost)) return;
        if (IsTreasure(cost.ItemProperties)) _awaited.Add(cost.ItemProperties);
        foreach (var ingredient in WayToMake(cost.ItemProperties)?.RequiredItems ?? []) Await(ingredient);
    }

    /// <summary>Notes the debris, other than wood, for want of which the very next building waits.</summary>
    public void AwaitDebris(CountedItemProperty cost)
    {
        if (Stock(cost.ItemProperties) >= cost.Amount) return;
        if (IsRareDebris(cost.ItemProperties)) _awaited.Add(cost.ItemProperties);
        foreach (var ingredient in WayToMake(cost.ItemProperties)?.RequiredItems ?? []) AwaitDebris(ingredient);
    }

    public static bool IsRareDebris(ItemProperties kind) => Debris.Contains(kind.Name) && kind.Name != "driftwood";

    public static bool IsTreasure(ItemProperties kind) => Treasures.Contains(kind.Name);

    /// <summary>Whether the town has it, can make it, or can count on finding it soon.</summary>
    public bool CanGet(CountedItemProperty cost) =>
        Stock(cost.ItemProperties) >= cost.Amount || Debris.Contains(cost.ItemProperties.Name)
        || (WayToMake(cost.ItemProperties)?.RequiredItems.All(CanGet) ?? false);

    public void Add(string id, int amount) => Add(Kind(id), amount);

    public void Add(ItemProperties kind, int amount)
    {
        var have = Stock(kind) + Town.Producers.Sum(producer => producer.GetItemsInProductionCount(kind));
        var shortBefore = Math.Max(0, Wanted(kind) - have);
        _wanted[kind] = Wanted(kind) + amount;
        if (WayToMake(kind) is not { } recipe) return;
        var more = Batches(Wanted(kind) - have) - Batches(shortBefore);
        if (more <= 0) return;
        foreach (var ingredient in recipe.RequiredItems) Add(ingredient.ItemProperties, ingredient.Amount * more);

        int Batches(int items) => Math.Clamp(Numbers.CeilToInt((float)items / recipe.ProducedItems[0].Amount), 0, BatchesAhead);
    }

    /// <summary>Taken along when it is found, up to this many.</summary>
    public void Welcome(string id, int amount) => _welcome[Kind(id)] = _welcome.GetValueOrDefault(Kind(id)) + amount;

    /// <summary>For a building that comes later, only the treasures that go into it.</summary>
    public void LookAhead(ItemProperties kind, float amount)
    {
        if (IsTreasure(kind))
            _welcome[kind] = Math.Min(MostOfATreasure, _welcome.GetValueOrDefault(kind) + Numbers.CeilToInt(amount));
        else if (_ways.Find(way => way.ReturnProducesItem(kind)) is { } recipe)
            foreach (var ingredient in recipe.RequiredItems)
                LookAhead(ingredient.ItemProperties, ingredient.Amount * amount / recipe.ProducedItems[0].Amount);
    }

    public override string ToString() =>
        string.Join(", ", _wanted.Keys.Where(kind => Lacking(kind) > 0 && !kind.HasAnyTag(Item.Tags.Food))
            .Select(kind => $"{kind.Name} {Lacking(kind)}"));

    ProductionRecipeProperties? WayToMake(ItemProperties kind) =>
        _ways.Find(way => _offered.Contains(way) && way.ReturnProducesItem(kind));
}

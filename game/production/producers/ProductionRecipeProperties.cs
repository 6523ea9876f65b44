namespace WrackleGame;

/// <summary>A recipe: what goes in, what comes out, and how long it takes.</summary>
public sealed class ProductionRecipeProperties : Unlockable, IProductionRecipeBalancing, ITextParameters
{
    public sealed class BalancingSettings : IProductionRecipeBalancing
    {
        [Authored] ProducerBalancing _balancing;
        [Authored] List<CountedItemProperty> _requiredItems = [];
        [Authored] float _productionTime;
        [Authored] float _productionExperience;
        [Authored] float _pollution;

        public ProducerBalancing Balancing => _balancing;
        public IReadOnlyList<CountedItemProperty> RequiredItems => _requiredItems;
        public float ProductionTime => _productionTime;
        public float ProductionExperience => _productionExperience;
        public float Pollution => _pollution;
    }

    [Authored] TermRef _localizedName;
    [Authored] TermRef _localizedDescription;
    /// <summary>Shown instead of the first product's own picture.</summary>
    [Authored] Sprite? _producedItemIconOverride;
    [Authored] List<CountedItemProperty> _requiredItems = [];
    [Authored] DrifterAttributes.AttributeType _attribute = DrifterAttributes.AttributeType.Recycling;
    [Authored] float _productionTime = 10;
    [Authored] float _pollution;
    [Authored] bool _requiresPerson = true;
    [Authored] List<CountedItemProperty> _producedItems = [];
    [Authored] float _productionExperience;
    /// <summary>Where a farm's slot begins again once its harvest has been fetched.</summary>
    [Authored] QueuedRecipe.Stage _resetToStage;
    [Authored] Activity _activity = Activity.Working;
    /// <summary>A farm's slot shows one of them, drawn by lot.</summary>
    [Authored] List<RecipeVisual> _recipeVisualPrefabs = [];
    [Authored] bool _requiresUnlock;
    [Authored] IScenarioTriggerableCondition[] _unlockConditions = [];
    [Authored] BalancingSettings[] _balancingSettings = [];
    /// <summary>The speed by the weather; none for a recipe that the weather leaves alone.</summary>
    [Authored] WeatherPropertyCurve? _weatherEfficiencyCurve;
    /// <summary>The share of the work that counts as polluted, by the pollution of the region.</summary>
    [Authored] PollutionLevelValue[] _pollutionEffects = [];
    [Authored] float _pollutedThreshold;
    [Authored] List<CountedItemProperty> _producedPollutedItems = [];

    public override Types Type => Types.ProductionRecipe;

    public TermRef LocalizedName => _localizedName;
    public TermRef LocalizedDescription => _localizedDescription;
    public IReadOnlyList<CountedItemProperty> RequiredItems => _requiredItems;
    public IReadOnlyList<CountedItemProperty> ProducedItems => _producedItems;
    public DrifterAttributes.AttributeType Attribute => _attribute;
    public float ProductionTime => _productionTime;
    public float ProductionExperience => _productionExperience;
    public float Pollution => _pollution;
    public bool RequiresPerson => _requiresPerson;
    public QueuedRecipe.Stage ResetToStage => _resetToStage;
    public Activity Activity => _activity;
    public IReadOnlyList<RecipeVisual> RecipeVisualPrefabs => _recipeVisualPrefabs;
    public IReadOnlyList<IScenarioTriggerableCondition> UnlockConditions => _unlockConditions;
    public bool RequiresUnlock => _requiresUnlock;
    public bool DependsOnWeather => _weatherEfficiencyCurve is not null;

    /// <summary>The factor by which the weather of this moment speeds it up.</summary>
    public float Efficiency => _weatherEfficiencyCurve?.Evaluate() ?? 1;

    public bool IsPollutable => _pollutionEffects.Length > 0 && _producedPollutedItems.Count > 0;

    /// <summary>For the difficulty of the running game.</summary>
    public IProductionRecipeBalancing GetBalancing()
    {
        foreach (var settings in _balancingSettings)
            if (settings.Balancing == GameManager.Instance?.RunSettings.ProducerBalancing) return settings;
        return this;
    }

    /// <summary>It unlocks itself when it is first asked after its conditions are met.</summary>
    public override bool IsUnlocked()
    {
        if (!_requiresUnlock || base.IsUnlocked()) return true;
        if (_unlockConditions.Length == 0 || !Array.TrueForAll(_unlockConditions, condition => condition.IsMet())) return false;
        Unlock();
        return true;
    }

    public override void Unlock()
    {
        // A running quest asks for it again after each load.
        if (base.IsUnlocked()) return;
        base.Unlock();
        var maker = Community.PlayerCommunity?.Producers.OfType<Producer>()
            .FirstOrDefault(producer => producer.IsProducerOf(this));
        NotificationHandler.AddNotification(GameSettings.Instance?.UISettings.UnlockableRecipeNotification,
            new UnlockableRecipeNotification(maker.OrNull()?.Buildable.SceneObject, this));
    }

    public bool TryGetPollutionToAdd(out float value)
    {
        value = 0;
        if (_pollutionEffects.Length == 0 || !WorldManager.TryReturnCurrentRegion(out var region)) return false;
        foreach (var effect in _pollutionEffects)
        {
            if (effect.Level != region.PollutionLevel) continue;
            value = effect.Value;
            return true;
        }
        return false;
    }

    /// <param name="productionPollution">The polluted share of the batch, 0 to 1.</param>
    public IReadOnlyList<CountedItemProperty> GetProducedItems(float productionPollution) =>
        IsPollutable && productionPollution > _pollutedThreshold ? _producedPollutedItems : _producedItems;

    /// <summary>What work that is all done in the air around the town makes.</summary>
    public IReadOnlyList<CountedItemProperty> GetProducedItemsHere() =>
        GetProducedItems(TryGetPollutionToAdd(out var pollution) ? pollution : 0);

    public bool ReturnProducesItem(ItemProperties kind) => Lists(_producedItems, kind);

    /// <summary>The same, or what comes of it in foul air.</summary>
    public bool ReturnMayYield(ItemProperties kind) => ReturnProducesItem(kind) || Lists(_producedPollutedItems, kind);

    public bool ReturnUsesItem(ItemProperties kind) => Lists(GetBalancing().RequiredItems, kind);

    public ItemProperties? ReturnFirstProducedItemProperties() => _producedItems is [var first, ..] ? first.ItemProperties : null;

    public Sprite? ReturnIcon(ItemProperties kind) =>
        (kind == ReturnFirstProducedItemProperties() ? _producedItemIconOverride : null) ?? kind.InventorySprite;

    public string? GetParameterValue(string name) => name switch
    {
        "DURATIONMINUTES" => $"{(int)_productionTime / 60}",
        "DURATIONSECONDS" => $"{(int)_productionTime % 60}",
        _ => null,
    };

    // Workshops ask this in every frame: without a closure and an enumerator.
    static bool Lists(IReadOnlyList<CountedItemProperty> entries, ItemProperties kind)
    {
        for (var i = 0; i < entries.Count; i++)
            if (entries[i].ItemProperties == kind && entries[i].Amount > 0) return true;
        return false;
    }
}

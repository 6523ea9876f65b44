namespace WrackleGame;

/// <summary>A recipe: what goes in, what comes out, and how long it takes.</summary>
public sealed class ProductionRecipeProperties : Unlockable, IProductionRecipeBalancing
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
    [Authored] List<CountedItemProperty> _requiredItems = [];
    [Authored] DrifterAttributes.AttributeType _attribute = DrifterAttributes.AttributeType.Recycling;
    [Authored] float _productionTime = 10;
    [Authored] float _pollution;
    [Authored] List<CountedItemProperty> _producedItems = [];
    [Authored] float _productionExperience;
    [Authored] bool _requiresUnlock;
    [Authored] BalancingSettings[] _balancingSettings = [];

    public override Types Type => Types.ProductionRecipe;

    public TermRef LocalizedName => _localizedName;
    public IReadOnlyList<CountedItemProperty> RequiredItems => _requiredItems;
    public IReadOnlyList<CountedItemProperty> ProducedItems => _producedItems;
    public DrifterAttributes.AttributeType Attribute => _attribute;
    public float ProductionTime => _productionTime;
    public float ProductionExperience => _productionExperience;
    public float Pollution => _pollution;

    /// <summary>For the difficulty of the running game.</summary>
    public IProductionRecipeBalancing GetBalancing()
    {
        foreach (var settings in _balancingSettings)
            if (settings.Balancing == GameManager.Instance?.RunSettings.ProducerBalancing) return settings;
        return this;
    }

    public override bool IsUnlocked() => !_requiresUnlock || base.IsUnlocked();

    public override void Unlock()
    {
        base.Unlock();
        var maker = Community.PlayerCommunity?.Producers.OfType<Producer>()
            .FirstOrDefault(producer => producer.IsProducerOf(this));
        NotificationHandler.AddNotification(GameSettings.Instance?.UISettings.UnlockableRecipeNotification,
            new UnlockableRecipeNotification(maker.OrNull()?.Buildable.SceneObject, this));
    }
}

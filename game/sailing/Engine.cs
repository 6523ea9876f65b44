namespace WrackleGame;

/// <summary>
/// What pulls the town. The heart's engine weighs the town after every frame; tuggers cabled to it add their pull.
/// </summary>
public sealed class Engine : BuildableExtendableBase
{
    sealed class Town
    {
        public readonly List<Engine> Engines = [];
        public Engine? Heart;
        public float Weight, TugCapacity;
        public WeightTier? Tier;
    }

    static readonly PerScene<Town> Current = new(() => new());

    [Authored] bool _isTownheartEngine;
    [Authored] float _tugCapacity = 2000;
    /// <summary>Only the heart's count; together they must cover 0 to 1.</summary>
    [Authored] WeightTier[] _weightTiers = [];

    public static float TownWeight => Current.Value.Weight;
    public static float TownTugCapacity => Current.Value.TugCapacity;
    public static float TownAvailableTugCapacity => Math.Max(TownTugCapacity - TownWeight, 0);
    public static float TownUsedTugCapacityPercentage => TownWeight > 0 ? (TownWeight / TownTugCapacity).Clamp01() : 0;
    public static WeightTier? WeightTier => Current.Value.Tier;

    protected override void OnLateFrame()
    {
        if (Current.Value.Heart == this) WeighTown();
    }

    protected override void OnDestroyed() => Current.Value.Engines.Remove(this);

    public static bool CanTug(PlaceableProperties properties) =>
        Current.Value.Heart.Exists() && properties.GetWeightModeWeight() <= TownAvailableTugCapacity;

    public static WeightTier[]? ReturnWeightTiers() => Current.Value.Heart.OrNull()?._weightTiers;

    public static float ReturnTownTugCapacity()
    {
        var capacity = 0f;
        foreach (var engine in Current.Value.Engines)
            if (engine._isTownheartEngine || engine.IsEnabled()) capacity += engine._tugCapacity;
        return capacity;
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        Current.Value.Engines.Add(this);
        if (_isTownheartEngine) Current.Value.Heart = this;
    }

    public override void Finish(bool restored = false)
    {
        if (!_isTownheartEngine) return;
        if (Buildable.Community.Engine.OrNull() is { } other && other != this)
            Log.Error("Multiple engines were added to the community. This is not possible.", this);
        Buildable.Community.Engine = this;
    }

    public override bool IsEnabled() =>
        Active && Buildable.BuildPhase == BuildPhase.Finished && (_isTownheartEngine || IsConnectedToTownheartEnergyGrid());

    public override bool CanBeSalvaged() => !_isTownheartEngine;

    public bool IsConnectedToTownheartEnergyGrid() => Get<EnergyGridConnector>()?.EnergyGrid is { IsTownheartGrid: true };

    public WeightTier? ReturnWeightTier(float usedFraction)
    {
        foreach (var tier in _weightTiers)
            if (tier.IsInRange(usedFraction)) return tier;
        return null;
    }

    void WeighTown()
    {
        var town = Current.Value;
        var (weight, capacity, tier) = (town.Weight, town.TugCapacity, town.Tier);
        (town.Weight, town.TugCapacity) = (Buildable.Community.ReturnWeight(), ReturnTownTugCapacity());
        town.Tier = ReturnWeightTier(TownUsedTugCapacityPercentage);
        if (weight != town.Weight || capacity != town.TugCapacity)
            new WeightEvent(GameEventType.TownWeightUpdated, town.Weight, town.Tier).Dispatch();
        if (tier != town.Tier) new WeightEvent(GameEventType.WeightTierUpdated, town.Weight, town.Tier).Dispatch();
    }
}

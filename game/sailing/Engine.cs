namespace WrackleGame;

/// <summary>
/// What pulls the town. The heart's engine weighs the town after every frame and pays for sailing out of its grid's storages;
/// tuggers cabled to it add their pull.
/// </summary>
public sealed class Engine : EnergyGridExtension
{
    sealed class Town
    {
        public readonly List<Engine> Engines = [];
        public Engine? Heart;
        public float Weight, TugCapacity, CooldownStartTime;
        public WeightTier? Tier;
        public bool IsCoolingDown;
    }

    static readonly PerScene<Town> Current = new(() => new());

    [Authored] bool _isTownheartEngine;
    [Authored] float _tugCapacity = 2000;
    /// <summary>The bands of the weight bar. Only the heart's count; together they must cover 0 to 1.</summary>
    [Authored] WeightTier[] _weightTiers = [];
    /// <summary>A town that ran dry sails again once it has stored this much.</summary>
    [Authored] float _cooldownThreshold = 10;
    [Authored] float _startEnergy = 5000;
    [Authored] SoundEvent? _engineSound;
    [Authored] PlaceableAlertProperties? _notConnectedToTownHeart;

    BuildableVisual? _visual;
    bool _wasFinished;

    public static float TownWeight => Current.Value.Weight;
    public static float TownTugCapacity => Current.Value.TugCapacity;
    public static float TownAvailableTugCapacity => Math.Max(TownTugCapacity - TownWeight, 0);
    public static float TownUsedTugCapacityPercentage => TownWeight > 0 ? (TownWeight / TownTugCapacity).Clamp01() : 0;
    public static WeightTier? WeightTier => Current.Value.Tier;

    /// <summary>The town ran dry and can't be steered.</summary>
    public static bool IsCoolingDown => Current.Value.IsCoolingDown;

    /// <summary>When the town ran dry, in real time.</summary>
    public static float CooldownStartTime => Current.Value.CooldownStartTime;

    public float StoredEnergy => EnergyGrid?.ReturnStorageEnergy() ?? 0;

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists()) return;
        UpdateAlert();
        RotateVisual();
        if (Current.Value.Heart != this) return;
        WeighTown();
        Current.Value.IsCoolingDown &= StoredEnergy < _cooldownThreshold;
    }

    protected override void OnDestroyed() => Current.Value.Engines.Remove(this);

    public override string ReturnDescription(string text) => Describe(text, "%PULL%", _tugCapacity);

    public static bool CanTug(PlaceableProperties properties) =>
        Current.Value.Heart.Exists() && properties.GetWeightModeWeight() <= TownAvailableTugCapacity;

    /// <summary>Warns that the town would pay more for each metre when it weighs so much more; empty if it wouldn't.</summary>
    public static string ReturnPriceWarning(float addedWeight)
    {
        if (Current.Value.Heart.OrNull() is not { } heart) return "";
        var (price, next) = (heart.ReturnEelsPerUnit(), heart.ReturnEelsPerUnit(addedWeight));
        return next > price
            ? Texts.Get("Weight_PriceRises").Replace("%FROM%", $"{price:0.#}").Replace("%TO%", $"{next:0.#}")
            : "";
    }

    public IReadOnlyList<WeightTier> WeightTiers => _weightTiers;

    public static WeightTier[]? ReturnWeightTiers() => Current.Value.Heart.OrNull()?._weightTiers;

    /// <summary>How far the town can still sail.</summary>
    public static float ReturnRange() => Current.Value.Heart.OrNull()?.ReturnEnergyRange() ?? 0;

    public static float ReturnTownTugCapacity()
    {
        var capacity = 0f;
        foreach (var engine in Current.Value.Engines)
            if (engine._isTownheartEngine || engine.IsEnabled()) capacity += engine._tugCapacity;
        return capacity;
    }

    public static float ReturnMoveableDistance(float desiredDistance) => IsCoolingDown ? 0 : desiredDistance;

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        _visual = GetInChildren<BuildableVisual>();
        Current.Value.Engines.Add(this);
        if (_isTownheartEngine) Current.Value.Heart = this;
    }

    public override void Finish(bool restored = false)
    {
        var heart = Buildable.Community.Engine.OrNull();
        if (_isTownheartEngine)
        {
            if (heart.Exists() && heart != this)
                Log.Error("Multiple engines were added to the community. This is not possible.", this);
            Buildable.Community.Engine = this;
        }
        else if (!heart.Exists()) Log.Error("A tugger engine is finished, but the Community engine is not yet fixed", this);
        // A building is finished again after every cancelled order; that brings no new energy.
        if (!restored && !_wasFinished) EnergyGrid?.FillStorageEnergy(_startEnergy);
        _wasFinished = true;
        Buildable.TonalEventEmitter.Play(_engineSound);
    }

    // A tugger pulls on until it is taken apart.
    public override void Shutdown() { }

    public override bool IsEnabled() => base.IsEnabled() && (_isTownheartEngine || IsConnectedToTownheartEnergyGrid());

    public override bool CanBeSalvaged() => !_isTownheartEngine;

    public bool IsConnectedToTownheartEnergyGrid() => EnergyGrid is { IsTownheartGrid: true };

    /// <summary>
    /// Pays for a distance. Takes what is stored if that is less than the cost: a move is never refused, but the next one may be.
    /// </summary>
    public bool ConsumeEnergy(float distance)
    {
        if (EnergyDevTools.FreeMovement) return true;
        EnergyGrid?.RequestStorageEnergy(ReturnEnergyCost(distance));
        if (!IsCoolingDown && ReturnEnergyRange() == 0)
            (Current.Value.IsCoolingDown, Current.Value.CooldownStartTime) = (true, Clock.RealNow);
        return true;
    }

    public float ReturnEnergyCost(float distance) => TownTugCapacity == 0 ? 1 : ReturnEelsPerUnit() * distance;

    /// <summary>The energy for each unit of distance, if the town were heavier by so much.</summary>
    public float ReturnEelsPerUnit(float addedWeight = 0) =>
        GameplaySettings.ReturnEelsPerUnit(TownWeight + addedWeight) * Buildable.ReturnModifier(ModifierType.MovementEnergyCost);

    public float ReturnEnergyRange() => ReturnEnergyRange(StoredEnergy);

    public float ReturnEnergyRange(float energy) => energy / ReturnEelsPerUnit();

    public float ReturnMovementSpeed() => Buildable.ReturnModifier(ModifierType.MovementSpeed);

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
        if (town.Tier is null && tier is not null) Log.Error($"No tier for weight {TownUsedTugCapacityPercentage:F1}", this);
        if (weight != town.Weight || capacity != town.TugCapacity)
            new WeightEvent(GameEventType.TownWeightUpdated, town.Weight, town.Tier).Dispatch();
        if (tier != town.Tier) new WeightEvent(GameEventType.WeightTierUpdated, town.Weight, town.Tier).Dispatch();
    }

    void UpdateAlert()
    {
        if (_notConnectedToTownHeart is not { } alert) return;
        // What is being taken down has let go of its cables, and pulls no more.
        Buildable.SetMalfunction(alert, EnergyGrid is { IsTownheartGrid: false } && !Buildable.BuildPhase.IsSalvaging());
    }

    // However a tugger is docked, it pulls the way the heart faces.
    void RotateVisual()
    {
        if (_visual.Exists() && Buildable.Community?.Engine.OrNull() is { } heart)
            _visual.Transform.Rotation = heart.Transform.Rotation;
    }
}

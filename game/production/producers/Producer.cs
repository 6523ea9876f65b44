using System.Diagnostics.CodeAnalysis;
using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>
/// Turns ingredients into products. A workshop works off a queue of ordered batches, mostly with a drifter at the bench; a farm
/// has a fixed number of slots that ripen side by side. Haulers bring the ingredients to its Import and fetch from its Export.
/// </summary>
public sealed partial class Producer : BuildableExtendableBase, IItemProducer, IPersistentReference, IChecked
{
    public enum Type { Workshop = 0, Farm = 1 }

    /// <summary>How many recipes of one workshop may be made without end at once: one, one, or any number.</summary>
    public enum ContinuousMode { Single = 0, SingleFillQueue = 1, Multiple = 2 }

    [Authored] ProductionProperties _properties = null!;
    /// <summary>Duties that may supply and empty it, beside that of its production project.</summary>
    [Authored] AssignmentType _additionalAssignmentType;
    [Authored] AttachableSlots _workerSlots = new();
    [Authored] FarmSlots _farmSlots = new();
    [Authored] InventorySlots _importSlots = new();
    [Authored] InventorySlots _exportSlots = new();

    readonly List<ItemProperties> _producedItems = [];
    bool _queuedUpdated;

    public ProductionProperties Properties => _properties;
    public bool IsFarm => _properties.Type == Type.Farm;
    public int PersistentIndex { get; set; } = -1;

    /// <summary>In the order of the definition.</summary>
    public List<Recipe> Recipes { get; } = [];

    /// <summary>The one that the panel shows. A farm puts it into every slot that comes free.</summary>
    public int SelectedRecipeIndex { get; private set; }
    public Recipe SelectedRecipe => Recipes[SelectedRecipeIndex];

    /// <summary>A workshop's queue from the front, or a farm's slots.</summary>
    public List<QueuedRecipe> QueuedRecipes { get; } = [];
    public int MaximumQueuedRecipes => IsFarm ? _properties.SlotAmount : Shared.MaximumQueuedRecipes;

    public IReadOnlyList<ItemProperties> ProducedItems => _producedItems;
    public ResourceProvider? ExportResourceProvider { get; private set; }

    public bool HasEnergyCost => _properties.EnergyCost > 0;

    /// <summary>None unless it has an energy cost.</summary>
    [OnlyAlive] public ProducerEnergy? Energy { get; private set; }

    /// <summary>
    /// There is something in its queue, but none of it can be made for now: it is off, cold, nobody's duty, or no store has
    /// room for its goods. Others needn't wait for that.
    /// </summary>
    public bool IsAtStandstill =>
        QueuedRecipes.Count > 0
        && (!IsEnabled()
            || ProductionProject is { IsNobodysDuty: true }
            || Energy is { } energy && !energy.HasEnergyOrIncomingEnergy()
            || ProductionRecipe is { RecipeStage: Stage.WaitingToProduce, Recipe: { } recipe } && IsStuck(recipe));

    /// <summary>Raised once after a frame in which a batch came, went or moved on.</summary>
    public Signal<Buildable> QueueUpdatedEvent { get; } = new();

    /// <summary>Whose work it is; a building that needs nobody has the duty that supplies it.</summary>
    public AssignmentType Duty => _properties.ProductionProject?.AssignmentType ?? _additionalAssignmentType;
    public override AssignmentType Duties => _additionalAssignmentType | Duty;

    static BuildableSettings Shared => BuildableSettings.Current;

    Inventory Inventory => Buildable.Inventory;
    CommunityInventory Stores => Buildable.Community.Inventory;

    protected override void OnStarted()
    {
        Buildable.StopDuplicatesOf(ImportProject);
        Buildable.StopDuplicatesOf(ProductionProject);
    }

    protected override void OnFrame()
    {
        if (!IsEnabled()) return;
        if (IsFarm)
            for (var slot = 0; slot < QueuedRecipes.Count; slot++) AdvanceQueuedRecipeStage(QueuedRecipes[slot], true);
        else if (ProductionRecipe is { } batch) AdvanceQueuedRecipeStage(batch, !batch.RequiresPerson);
    }

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists()) return;
        if (IsEnabled()) UpdateIdleStatus();
        // A hauler that was called away never reaches the task that lifts its lock.
        if (ImportProject is not { Assignments.Count: > 0 }) IsBlockedByImport = false;
        if (IsEnabled()) ReplaceLostIngredients();
        TryQueueRecipe();
        ShowWork(IsEnabled() && IsProducing);
        if (!_queuedUpdated) return;
        _queuedUpdated = false;
        QueueUpdatedEvent.Raise(Buildable);
    }

    protected override void OnDestroyed()
    {
        GameEventDispatcher.RemoveListener(GameEventType.ProducerBalancingUpdated, OnBalancingUpdated);
        _importSlots.Remove();
        _exportSlots.Remove();
    }

    public override void Initialize(Buildable buildable, bool restored)
    {
        base.Initialize(buildable, restored);
        Recipes.AddRange(_properties.Recipes.Select((definition, index) => new Recipe(this, index, definition)));
        RecipeQueue.AddRange(Recipes);
        _producedItems.AddUniqueRange(Recipes.SelectMany(recipe => recipe.ProducedItems).Select(made => made.ItemProperties));
        buildable.Community.AddProducer(this);
        GameEventDispatcher.AddListener(GameEventType.ProducerBalancingUpdated, OnBalancingUpdated);

        Inventory.GetOrAddSubInventory(SubInventoryType.Import);
        Inventory.GetOrAddSubInventory(SubInventoryType.Export, _properties.GetExportCapacity());
        Inventory.InventoryUpdatedEvent.Add(OnInventoryUpdated);
        // What a workshop has made is always stored.
        var limiter = IsFarm ? new HarvestLimiter(this) : null;
        ExportResourceProvider = ResourceProvider.Get(buildable, SubInventoryType.Export, limiter, Duties);
        if (HasEnergyCost) (Energy = Add<ProducerEnergy>()).Initialize(this);
        foreach (var kind in _producedItems) Community.PlayerCommunity?.AddFoundItem(kind);

        InitializeVisuals();
        Priority = ProjectSettings.Instance.ProducerProjectDefaultPriority;
    }

    public override void Finish(bool restored)
    {
        if (ExportResourceProvider is { RegisteredCommunity: null }) ExportResourceProvider.Register();
        if (!restored) InitializeProjects();
        if (IsFarm)
        {
            SetSelectedRecipe(SelectedRecipeIndex);
            // After a cancelled salvage it still has the slots whose harvest was ripe.
            while (!restored && QueuedRecipes.Count < MaximumQueuedRecipes) QueuedRecipes.Add(QueuedRecipe.Get());
        }
        else Buildable.SetStatus(ReturnStatusWithoutBatch());
        if (_properties.AutomaticallyStart) SetSelectedRecipe(SelectedRecipeIndex);
        if (!ProducerQueue.Value.Contains(this)) ProducerQueue.Value.Enqueue(this);
    }

    public override void Activate()
    {
        base.Activate();
        _queuedUpdated = true;
    }

    /// <summary>Goods that are still in the stores are free for others meanwhile.</summary>
    public override void Deactivate()
    {
        base.Deactivate();
        StopProducing();
        CallOffImports();
        foreach (var recipe in Recipes) recipe.SetMalfunction(null);
        RemoveAllMalfunctions();
        Buildable.RemoveAllMalfunctions();
        _queuedUpdated = true;
    }

    public override void Shutdown()
    {
        Deactivate();
        CallOffBatches(static _ => true);
        // What is left on the list is fuel.
        ImportProject?.RemoveAllGeneralItems();
    }

    /// <summary>A farm's slots stay, and ask anew for what they need.</summary>
    void CallOffImports()
    {
        if (IsFarm)
            foreach (var slot in QueuedRecipes.Where(static slot => slot.RecipeStage == Stage.WaitingToImport))
            {
                ReleaseIngredients(slot);
                slot.Reset(slot.Recipe!, resetRecipeState: true);
            }
        else CallOffBatches(static batch => batch.RecipeStage == Stage.WaitingToImport);
        CleanImportInventory();
    }

    /// <summary>
    /// The orders outlast their batches: the building goes on with them, its upgrade takes them over, or the player changes his
    /// mind and keeps it.
    /// </summary>
    void CallOffBatches(Predicate<QueuedRecipe> which)
    {
        int[] orders = [.. Recipes.Select(recipe => recipe.AmountToProduce)];
        foreach (var batch in QueuedRecipes.FindAll(which)) CancelQueuedRecipe(batch);
        foreach (var (recipe, order) in Recipes.Zip(orders)) recipe.AmountToProduce = order;
    }

    public override void OnDeconstruct() => ExportResourceProvider?.Unregister();

    public override void Upgrade(Buildable buildable)
    {
        if (!buildable.TryReturnBuildableExtendable<Producer>(out var successor)) return;
        foreach (var recipe in successor.Recipes)
            if (Recipes.Find(recipe.IsLike) is { } former) recipe.AmountToProduce = former.AmountToProduce;
        successor.Priority = Priority;
    }

    public override void Remove()
    {
        ExportResourceProvider?.Unregister();
        UninitializeProjects();
        Inventory.InventoryUpdatedEvent.Remove(OnInventoryUpdated);
        _farmSlots.RemoveAll();
        foreach (var batch in QueuedRecipes) batch.Reset();
        Energy?.Remove();
        Buildable.Community.RemoveProducer(this);
    }

    /// <summary>Once it is empty, and nobody is on the way with something that would be lost with it.</summary>
    public override bool CanBeSalvaged() =>
        Inventory.ReturnIsEmpty(SubInventoryType.Export)
        && Inventory.ReturnIsEmpty(SubInventoryType.Import)
        && ImportProject is not { Assignments.Count: > 0 }
        && QueuedRecipes.TrueForAll(static batch => batch.IsSalvagable);

    /// <summary>
    /// Small things are told of the selected recipe only, but a limit of any: it is lifted at once, and therefore comes before
    /// what the stores lack. While others are being made, what holds one up shows only beside its name; but a want of fuel will
    /// stop them, too.
    /// </summary>
    public override void PopulateMalfunctions(List<PlaceableAlertProperties> alerts,
        PlaceableAlertProperties.AlertType minimumAlertType)
    {
        base.PopulateMalfunctions(alerts, minimumAlertType);
        foreach (var recipe in Recipes)
            if (!recipe.Malfunctions.Exists(IsLack)) Tell(recipe);
        foreach (var recipe in Recipes)
            if (recipe.Malfunctions.Exists(IsLack)) Tell(recipe);

        void Tell(Recipe recipe)
        {
            foreach (var alert in recipe.Malfunctions)
            {
                var isNews = recipe == SelectedRecipe || alert.Alert == PlaceableAlertProperties.AlertType.Major
                    || alert == Shared.ErrorProductionLimitReachedProperties;
                var isTold = QueuedRecipes.Count == 0 || alert == Energy?.NoEnergyMalfunction;
                if (isNews && isTold && alert.Alert >= minimumAlertType) alerts.AddUnique(alert);
            }
        }
    }

    /// <summary>
    /// The order that an alert is about. The selected recipe needs no name, unless others stand still for another reason.
    /// </summary>
    public string? ReturnTopic(PlaceableAlertProperties alert)
    {
        if (SelectedRecipe.Malfunctions.Contains(alert))
        {
            var isOnlyReason = alert == Energy?.NoEnergyMalfunction
                || Recipes.TrueForAll(recipe => recipe.Malfunctions.Count == 0 || recipe.Malfunctions.Contains(alert));
            return isOnlyReason ? null : SelectedRecipe.ShortName;
        }
        // Without energy nothing is made at all, unless the last fuel went to another order.
        var hasFire = QueuedRecipes.Count > 0 && Energy?.HasEnergyOrIncomingEnergy() == true;
        if (alert == Energy?.NoEnergyMalfunction && !hasFire) return null;
        return Recipes.Find(recipe => recipe.Malfunctions.Contains(alert))?.ShortName;
    }

    /// <summary>The fuel that is kept from the selected recipe, or else from the first that waits for some.</summary>
    public CountedItemProperty? ReturnKeptFuel()
    {
        static bool IsWaiting(Recipe recipe) => recipe.Malfunctions.Contains(Shared.StatusFuelKeptProperties);
        var waiting = IsFarm || IsWaiting(SelectedRecipe) ? SelectedRecipe : Recipes.Find(IsWaiting);
        return waiting is null ? null : FindKeptFuel(waiting);
    }

    /// <summary>What the stores lack for the selected recipe, or else for the first that they lack anything for.</summary>
    /// <param name="arePromised">They have it, but for somebody else.</param>
    public CountedItemProperty[] ReturnLackingIngredients(bool arePromised)
    {
        bool IsShort(Recipe recipe) => recipe.Malfunctions.Exists(alert => arePromised
            ? alert == Shared.ErrorItemsPromisedProperties || alert == Shared.StatusItemsAwaitedProperties
            : alert == Shared.ErrorItemsMissingProperties || alert == Shared.StatusItemsLackedProperties);
        var waiting = IsFarm || IsShort(SelectedRecipe) ? SelectedRecipe : Recipes.Find(IsShort);
        return waiting?.FindLacking().ToArray() ?? [];
    }

    /// <summary>What would pass its limit, of the selected recipe or else of the first that a limit holds up.</summary>
    public CountedItemProperty? ReturnBatchOverLimit()
    {
        static bool IsHeld(Recipe recipe) => recipe.Malfunctions.Exists(alert =>
            alert == Shared.ErrorProductionLimitReachedProperties || alert == Shared.ErrorLimitReachedInNeedProperties);
        var waiting = IsHeld(SelectedRecipe) ? SelectedRecipe : Recipes.Find(IsHeld);
        return waiting?.FindOverLimit() is [var batch, ..] ? batch : null;
    }

    /// <summary>
    /// An order of food or drink has its ingredients and passes no limit, so that only fuel, hands and the like can hold it up.
    /// Where nothing of the kind is ordered, an order would do.
    /// </summary>
    public bool CouldMake(Item.Tags tag)
    {
        var recipes = Recipes.FindAll(recipe => recipe.IsUnlocked() && recipe.Gives(tag));
        var orders = recipes.FindAll(recipe => recipe.IsWaitingToBeQueued() || recipe.GetQueuedCount() > 0);
        return (orders.Count > 0 ? orders : recipes).Exists(recipe =>
            recipe.GetQueuedCount() > 0 || (recipe.FindLacking().Count == 0 && recipe.FindOverLimit().Count == 0));
    }

    public void SetSelectedRecipe(int index)
    {
        var isValid = TryReturnRecipe(index, out _);
        if (!isValid)
            Log.Exception(new ArgumentException($"Trying to set SelectedRecipeIndex to {index} for producer " +
                $"'{_properties}' which has {Recipes.Count} recipes"), this);
        SelectedRecipeIndex = Math.Clamp(index, 0, Recipes.Count - 1);
        if (IsEnabled()) Buildable.SetStatus(isValid ? Shared.StatusIdleProperties : Shared.StatusNoRecipeSelectedProperties);
        UpdateMalfunctions();
        if (!IsFarm) return;
        foreach (var slot in QueuedRecipes)
            if (slot.RecipeStage == Stage.WaitingToReserveItems) slot.Reset(SelectedRecipe, resetRecipeState: false);
        ExportResourceProvider?.OverrideCapacity(SelectedRecipe.ProducedItems.Count * _properties.SlotAmount);
    }

    public bool IsProducerOf(ProductionRecipeProperties recipe) => _properties.Recipes.Contains(recipe);

    public bool TryReturnRecipe(int index, [NotNullWhen(true)] out Recipe? recipe) =>
        (recipe = Recipes.ElementAtOrDefault(index)) is not null;

    public bool TryReturnRecipe(ProductionRecipeProperties properties, [NotNullWhen(true)] out Recipe? recipe) =>
        (recipe = Recipes.FindLast(offered => offered.Properties == properties)) is not null;

    public bool ReturnProducesItem(ItemProperties kind) => _properties.Recipes.Exists(recipe => recipe.ReturnProducesItem(kind));

    public bool ReturnUsesItem(ItemProperties kind) => _properties.Recipes.Exists(recipe => recipe.ReturnUsesItem(kind));

    public int GetItemsInProductionCount(ItemProperties itemProperties)
    {
        var count = 0;
        foreach (var batch in QueuedRecipes)
            if (batch.IsInProduction) count += batch.ReturnProducedItemCount(itemProperties);
        return count;
    }

    public IEnumerable<string> FindFaults()
    {
        if (HasEnergyCost && _properties.EnergyItem is null && !Get<EnergyGridConnector>().Exists())
            yield return "it costs energy, but has neither a connector nor a fuel";
    }

    void UpdateIdleStatus()
    {
        if (!IsFarm)
        {
            if (QueuedRecipes.Count == 0) Buildable.SetStatus(ReturnStatusWithoutBatch());
            return;
        }
        var isIdle = QueuedRecipes.TrueForAll(static slot => slot.RecipeStage == Stage.WaitingToReserveItems);
        if (isIdle) Buildable.SetStatus(Shared.StatusIdleProperties);
        var lack = isIdle ? FindLack(SelectedRecipe) : null;
        SetMalfunction(Shared.StatusItemsLackedProperties, lack == Shared.StatusItemsLackedProperties);
        SetMalfunction(Shared.StatusItemsAwaitedProperties, lack == Shared.StatusItemsAwaitedProperties);
        SetMalfunction(Shared.StatusItemsComingProperties, lack == Shared.StatusItemsComingProperties);
        SetMalfunction(Shared.StatusFuelKeptFromFarmProperties, lack == Shared.StatusFuelKeptFromFarmProperties);
    }

    PlaceableAlertProperties ReturnStatusWithoutBatch()
    {
        // An order that can't begin is an order still, whichever recipe the panel shows.
        PlaceableAlertProperties? lack = null;
        foreach (var recipe in Recipes)
        {
            if (recipe.Malfunctions is not [var obstacle, ..]) continue;
            if (!IsLack(obstacle)) return obstacle;
            lack ??= obstacle;
        }
        if (lack is not null) return lack;
        return IsMissed() ? Shared.StatusOrderAwaitedProperties : Shared.StatusQueueEmptyProperties;
    }

    static bool IsLack(PlaceableAlertProperties alert) =>
        alert == Shared.ErrorItemsMissingProperties || alert == Shared.ErrorItemsPromisedProperties
        || alert == Shared.StatusItemsLackedProperties || alert == Shared.StatusItemsAwaitedProperties
        || alert == Shared.StatusItemsComingProperties;

    /// <summary>Whether the town could do with what is made here, or has yet to learn that it must ask for it.</summary>
    bool IsMissed() =>
        IsLowOn(Item.Tags.Food) || IsLowOn(Item.Tags.Drink)
        || _producedItems.TrueForAll(static kind => Community.PlayerCommunity?.Inventory.ReturnCount(kind) is 0)
        || IsUntried();

    // Of what other workshops make, too, the player may have some without ever having ordered here.
    bool IsUntried()
    {
        bool makesOwn = false, isKnown = false;
        foreach (var kind in _producedItems)
        {
            var isMade = GameManager.GameStatsManager.GetProducedItemsCount(kind) > 0;
            isKnown |= isMade;
            if (IsMadeElsewhere(kind)) continue;
            if (isMade) return false;
            makesOwn = true;
        }
        return makesOwn || !isKnown;
    }

    bool IsMadeElsewhere(ItemProperties kind)
    {
        foreach (var other in Community.PlayerCommunity!.ProducersOf(kind))
            if (other is Producer producer && producer._properties != _properties) return true;
        return false;
    }

    bool IsLowOn(Item.Tags tag)
    {
        foreach (var kind in _producedItems)
            if (kind.HasAnyTag(tag)) return Provisions.AreLow(tag);
        return false;
    }

    void OnInventoryUpdated()
    {
        Energy?.OnInventoryUpdated();
        UpdateImports();
        UpdateExports();
    }

    void OnBalancingUpdated(GameEvent? gameEvent) => Recipes.ForEach(recipe => recipe.UpdateBalancing());
}

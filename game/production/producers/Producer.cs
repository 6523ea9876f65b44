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
    /// <summary>Duties that may supply and empty the building, beside that of its production project.</summary>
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

    /// <summary>The recipes in the order of the definition.</summary>
    public List<Recipe> Recipes { get; } = [];

    /// <summary>The recipe that the panel shows. A farm puts it into every slot that comes free.</summary>
    public int SelectedRecipeIndex { get; private set; }
    public Recipe SelectedRecipe => Recipes[SelectedRecipeIndex];

    /// <summary>A workshop's queue from the front, or a farm's slots.</summary>
    public List<QueuedRecipe> QueuedRecipes { get; } = [];
    public int MaximumQueuedRecipes => IsFarm ? _properties.SlotAmount : Shared.MaximumQueuedRecipes;

    /// <summary>The queue has a place for one more batch, or the farm a slot.</summary>
    public bool HasFreePlace => IsFarm
        ? QueuedRecipes.Exists(static slot => slot.RecipeStage == Stage.WaitingToReserveItems)
        : QueuedRecipes.Count < MaximumQueuedRecipes;

    public IReadOnlyList<ItemProperties> ProducedItems => _producedItems;
    public ResourceProvider? ExportResourceProvider { get; private set; }

    public bool HasEnergyCost => _properties.EnergyCost > 0;

    /// <summary>Where the energy comes from; none for a producer that costs none.</summary>
    [OnlyAlive] public ProducerEnergy? Energy { get; private set; }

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
        // A hauler that was called away never reaches the task that lifts its lock.
        if (ImportProject is not { Assignments.Count: > 0 }) IsBlockedByImport = false;
        if (IsEnabled())
        {
            UpdateIdleStatus();
            ReplaceLostIngredients();
            KeepFire();
        }
        if (!IsFarm) TryQueueRecipe();
        ShowWork(IsEnabled() && IsProducing);
        Review();
        if (!_queuedUpdated) return;
        _queuedUpdated = false;
        QueueUpdatedEvent.Raise(Buildable);
    }

    protected override void OnDestroyed()
    {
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
        else Buildable.SetStatus(Shared.StatusQueueEmptyProperties);
        if (_properties.AutomaticallyStart) SetSelectedRecipe(SelectedRecipeIndex);
        if (!ProducerQueue.Value.Contains(this)) ProducerQueue.Value.Enqueue(this);
    }

    public override void Activate()
    {
        base.Activate();
        _queuedUpdated = true;
    }

    /// <summary>Switches the building off. Goods that are still in the stores are free for others meanwhile.</summary>
    public override void Deactivate()
    {
        base.Deactivate();
        StopProducing();
        CallOffImports();
        _queuedUpdated = true;
    }

    public override void Shutdown()
    {
        Deactivate();
        CallOffBatches(static _ => true);
    }

    /// <summary>A farm's slots stay, and ask anew for what they need.</summary>
    void CallOffImports()
    {
        ImportProject?.RemoveAllGeneralItems();
        if (IsFarm)
            foreach (var slot in QueuedRecipes.Where(static slot => slot.RecipeStage == Stage.WaitingToImport))
                slot.Reset(slot.Recipe!, resetRecipeState: true);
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

    /// <summary>
    /// The building can be taken down once it is empty, and nobody is on the way with something that would be lost with it.
    /// </summary>
    public override bool CanBeSalvaged() =>
        Inventory.ReturnIsEmpty(SubInventoryType.Export)
        && Inventory.ReturnIsEmpty(SubInventoryType.Import)
        && ImportProject is not { Assignments.Count: > 0 }
        && QueuedRecipes.TrueForAll(static batch => batch.IsSalvagable);

    public void SetSelectedRecipe(int index)
    {
        var isValid = TryReturnRecipe(index, out _);
        if (!isValid)
            Log.Exception(new ArgumentException($"Trying to set SelectedRecipeIndex to {index} for producer " +
                $"'{_properties}' which has {Recipes.Count} recipes"), this);
        SelectedRecipeIndex = Math.Clamp(index, 0, Recipes.Count - 1);
        if (IsEnabled()) Buildable.SetStatus(isValid ? Shared.StatusIdleProperties : Shared.StatusNoRecipeSelectedProperties);
        _queuedUpdated = true;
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

    public bool WillDeliver => IsEnabled() && Energy?.HasEnergyOrIncomingEnergy() != false;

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
        if (!QueuedRecipes.TrueForAll(static batch => batch.RecipeStage == Stage.WaitingToReserveItems)) return;
        var isOrdered = Recipes.Exists(static recipe => recipe.AmountToProduce != 0);
        Buildable.SetStatus(IsFarm ? Shared.StatusIdleProperties
            : !isOrdered && Recipes.Exists(static recipe => recipe.IsMissed) ? Shared.StatusOrderAwaitedProperties
            : Shared.StatusQueueEmptyProperties);
    }

    void OnInventoryUpdated()
    {
        Energy?.OnInventoryUpdated();
        UpdateImports();
        UpdateExports();
    }

    void OnBalancingUpdated(GameEvent? gameEvent) => Recipes.ForEach(recipe => recipe.UpdateBalancing());
}

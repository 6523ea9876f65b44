namespace WrackleGame;

/// <summary>The modules of one building. A module is active while the building holds its whole cost.</summary>
public sealed class ModuleManager : BuildableExtendableBase
{
    [Serializable]
    public sealed class PersistentData(ModuleManager manager) : IBuildableExtendablePersistentData
    {
        readonly int[]? _activeModuleIndices = PersistenceManager.ReturnPropertiesIndexArray(manager._activeModules);
        [NonSerialized] ModuleManager? _instance;

        public void RestoreData(Buildable buildable)
        {
            if (!buildable.TryReturnBuildableExtendable(out _instance))
                Log.Error($"Unable to restore ModuleManager for Buidlable '{buildable}'", buildable);
        }

        public void RestoreReferences()
        {
            foreach (var index in _activeModuleIndices ?? [])
                if (PersistenceManager.TryReturnPropertiesReference<ModuleProperties>(index, out var module))
                    _instance.OrNull()?.ActivateModule(module);
        }
    }

    /// <summary>Makes the building the rocket. A module that this quest has seen fitted stays, also on a rebuilt one.</summary>
    [Authored] QuestProperties? _rocketQuestProperties;

    readonly List<ModuleProperties> _activeModules = [];
    List<ModuleVisual> _moduleVisuals = [];

    /// <summary>Those that can be fitted; none until the building is finished.</summary>
    public ModuleProperties[] Modules { get; private set; } = [];

    IReadOnlyList<IQuestObjective>? RocketObjectives =>
        IsRocket() && StoryManager.TryGetQuest(_rocketQuestProperties, out var quest) ? quest.Objectives?.Objectives : null;

    // A loaded building is finished before the quests are back.
    protected override void OnStarted()
    {
        if (!IsRocket()) return;
        OnInventoryUpdated();
        // Older saves hold the stages of a rocket that has flown.
        if (HasLaunchedRocket()) LoseStages();
    }

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        _moduleVisuals = buildable.SpawnedVisual.GetAllInChildren<ModuleVisual>(includeInactive: true);
        foreach (var visual in _moduleVisuals) visual.Show(IsActiveModule(visual.Properties));
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Modules, int.MaxValue);
    }

    public override void Finish(bool restored = false)
    {
        Modules = Buildable.Properties.Modules;
        Buildable.Inventory.InventoryUpdatedEvent.AddOnce(OnInventoryUpdated);
        OnInventoryUpdated();
    }

    public override void Shutdown() => Buildable.Inventory.InventoryUpdatedEvent.Remove(OnInventoryUpdated);

    /// <summary>The new building's own manager activates what the items pay for.</summary>
    public override void Upgrade(Buildable buildable)
    {
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Modules, int.MaxValue);
        Buildable.Inventory.HandOverItems(SubInventoryType.Modules, buildable.Inventory);
    }

    public override IBuildableExtendablePersistentData? ReturnPersistentData() =>
        _activeModules.Count > 0 ? new PersistentData(this) : null;

    public override float ReturnWeight()
    {
        var weight = 0f;
        foreach (var module in _activeModules) weight += module.Weight;
        return weight;
    }

    public float ReturnModifier(ModifierType modifierType)
    {
        var factor = 1f;
        foreach (var module in _activeModules)
            if (module.TryGetModifier(modifierType, out var share)) factor += share;
        return factor;
    }

    /// <summary>What the active modules were made of. The stages of a rocket that has flown are gone.</summary>
    public IEnumerable<CountedItemProperty> ReturnParts() => _activeModules
        .Where(module => !HasLaunchedRocket() || !WasFittedForTheQuest(module))
        .SelectMany(module => module.GetCost(Buildable));

    public bool IsActiveModule(ModuleProperties module) => _activeModules.Contains(module);

    /// <summary>What an upgrade left over for this module; what the other modules are made of is theirs.</summary>
    public int CountPartsFor(ModuleProperties module, ItemProperties kind)
    {
        var count = Buildable.Inventory.ReturnCount(kind, SubInventoryType.Modules);
        foreach (var other in _activeModules)
            if (other != module)
                foreach (var part in other.GetCost(Buildable))
                    if (part.ItemProperties == kind) count -= part.Amount;
        return Math.Max(0, count);
    }

    public bool IsRocket() => _rocketQuestProperties is not null;

    public bool HasLaunchedRocket() => _rocketQuestProperties is { } quest && StoryManager.IsQuestCompleted(quest);

    /// <summary>Every module is fitted, nobody is talking about it, and it isn't in the air already.</summary>
    public bool CanLaunchRocket() => RocketObjectives is { } objectives
        && Buildable.GetInChildren<Spaceship>() is { IsAlive: true, IsLaunched: false }
        && objectives.All(objective => objective switch
        {
            ActivateModuleObjective fitting => fitting.IsCompleted(),
            GameEventObjective launch => !launch.HasActiveDialogue(),
            _ => true,
        });

    public void PopulateInactiveModules(List<ModuleProperties> inactiveModules) =>
        inactiveModules.AddRangeWhere(Modules, module => !IsActiveModule(module));

    /// <summary>Takes the cost straight out of the stores; the module works from the end of the frame.</summary>
    public bool PlaceModule(ModuleProperties module)
    {
        if (IsActiveModule(module) || HasLaunchedRocket()) return false;
        var cost = module.GetCost(Buildable, excludeItemsinInventory: true);
        if (!Buildable.Community.Inventory.TryReturnReserveClosestItems(Buildable, cost, out var items)) return false;
        foreach (var item in items)
            if (item.TryTakeFromInventory(out var taken)) Buildable.Inventory.AddItem(taken, SubInventoryType.Modules);
        return true;
    }

    /// <summary>What has flown doesn't come home when the raft is taken down. What else is fitted to the raft does.</summary>
    public void LoseStages()
    {
        var fittings = _rocketQuestProperties!.Objectives.Objectives.OfType<ActivateModuleObjective>();
        var staying = Buildable.Properties.Modules
            .Except(fittings.Select(fitting => fitting.Module))
            .Where(IsPaid)
            .SelectMany(module => module.GetCost(Buildable))
            .ToLookup(part => part.ItemProperties, part => part.Amount);
        foreach (var kind in Buildable.Inventory.ListItems(SubInventoryType.Modules).GroupBy(item => item.Properties))
            foreach (var item in kind.Skip(staying[kind.Key].Sum())) Buildable.Inventory.TakeItem(item);
    }

    public void ActivateModule(ModuleProperties module)
    {
        if (!_activeModules.AddUnique(module)) return;
        ShowVisuals(module, true);
        BuildableEvent.Dispatch(GameEventType.ModuleActivated, Buildable, module);
    }

    public void DeactivateModule(ModuleProperties module)
    {
        if (_activeModules.Remove(module)) ShowVisuals(module, false);
    }

    void OnInventoryUpdated()
    {
        // This runs for every item that comes or goes, and most buildings have no part of a module.
        var hasParts = !Buildable.Inventory.ReturnIsEmpty(SubInventoryType.Modules);
        foreach (var module in Modules)
        {
            var isPaid = (hasParts || module.BaseCost.Count == 0) && IsPaid(module);
            if (isPaid || WasFittedForTheQuest(module)) ActivateModule(module);
            else DeactivateModule(module);
        }
    }

    bool IsPaid(ModuleProperties module) =>
        Buildable.Inventory.ReturnContainsItems(module.GetCost(Buildable), SubInventoryType.Modules);

    bool WasFittedForTheQuest(ModuleProperties module)
    {
        if (RocketObjectives is not { } objectives) return false;
        foreach (var fitting in objectives.OfType<ActivateModuleObjective>())
            if (fitting.Module == module && fitting.IsCompleted()) return true;
        return false;
    }

    void ShowVisuals(ModuleProperties module, bool isShown)
    {
        foreach (var visual in _moduleVisuals)
            if (visual.Properties == module) visual.Show(isShown);
    }
}

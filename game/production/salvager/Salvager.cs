using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A building from which one drifter pulls single items out of the debris within swimming range, without getting wet. Its task
/// drives it; the catch waits in its Export for haulers.
/// </summary>
public sealed partial class Salvager : BuildableExtendableBase, IItemProducer, IPersistentReference
{
    public enum State { None = 0, Salvaging = 1, SalvagingFinished = 2, SalvagingInterupted = 3 }

    [Authored] ProjectProperties _projectProperties = null!;
    [Authored] AttachableSlots _salvageSlots = new();
    [Authored] InventorySlots _exportSlots = new();
    [Authored] Activity _drifterActivity = Activity.Working;
    [Authored] DrifterAttributes.AttributeType _drifterAttribute = DrifterAttributes.AttributeType.Salvaging;
    /// <summary>The duty that may empty the building, beside hauling.</summary>
    [Authored] AssignmentType _assignmentType = AssignmentType.BuoySalvaging;
    /// <summary>
    /// By how many degrees a drifter who casts a line may turn at the workplace to find open water, the best first.
    /// </summary>
    [Authored] float[] _castingTurns = [];

    public State SalvageableState { get; private set; }
    public Agent? SalvagingAgent { get; private set; }

    /// <summary>The item that is being pulled out. It stays reserved for as long as it is set, also through the night.</summary>
    public Item? CurrentItem { get; private set; }

    /// <summary>How long the present item takes a drifter of ordinary skill, in seconds.</summary>
    public float SalvageTime { get; private set; }
    public float SalvageProgress { get; private set; }
    public float NormalizedSalvageProgress => SalvageTime == 0 ? 0 : SalvageProgress / SalvageTime;

    public override AssignmentType Duties => _projectProperties.AssignmentType | _assignmentType;
    public DrifterAttributes.AttributeType DrifterAttribute => _drifterAttribute;
    public AttachableSlots SalvageSlots => _salvageSlots;
    public int PersistentIndex { get; set; } = -1;
    public ResourceProvider? ExportResourceProvider { get; private set; }
    public IReadOnlyList<ItemProperties> ProducedItems { get; private set; } = [];

    static BuildableSettings Shared => BuildableSettings.Current;

    SubInventory Export => Buildable.Inventory.ReturnInventory(SubInventoryType.Export)!;

    bool HasExportRoom
    {
        get
        {
            var count = Export.Count;
            foreach (var slot in Export.Slots) count -= Buildable.Community.Inventory.CountWithoutRoom(slot);
            return count < Buildable.Inventory.ExportCapacity;
        }
    }

    protected override void OnLateFrame()
    {
        if (!Buildable.Exists() || !IsEnabled()) return;
        WatchForNewDebris();
        var hasWork = TryReturnClosestAvailableItem(out _);
        SetMalfunction(Shared.ErrorExportStorageFullProperties,
            HasExportRoom ? null : Buildable.Community.Inventory.FindStorable(Export));
        SetMalfunction(Shared.ErrorNoItemsToSalvageProperties, !hasWork && _plentiful is null && !IsHeldByStores);
        SetMalfunction(Shared.ErrorProductionLimitReachedProperties, hasWork ? null : _plentiful);
        Buildable.SetStatus(SalvagingAgent.Exists() ? Shared.StatusWorkingProperties : Shared.StatusWaitingForProducerProperties);
    }

    protected override void OnDestroyed()
    {
        StopListening();
        _exportSlots.Remove();
    }

    public override void Initialize(Buildable buildable, bool restored)
    {
        base.Initialize(buildable, restored);
        buildable.Inventory.GetOrAddSubInventory(SubInventoryType.Export);
        ExportResourceProvider = new(buildable, SubInventoryType.Export, _assignmentType);
        ExportResourceProvider.OverrideCapacity(buildable.Inventory.ExportCapacity);
        ExportResourceProvider.Register();
        ProducedItems = [.. Kinds];
        // A save brings the project back with the town's others.
        if (!restored) buildable.Community.QueueProject(new(_projectProperties, SceneObject));
        _salvageSlots.PlaceAtAnchors("worker");
        _exportSlots.PlaceAtAnchors("output");
        _exportSlots.Initialize(buildable.Inventory, SubInventoryType.Export, buildable.OutlineRenderer);
        StartListening();
    }

    /// <summary>Puts the building among the town's producers, also after a salvage or an upgrade that was called off.</summary>
    public override void Finish(bool restored)
    {
        if (!Buildable.Community.Producers.Contains(this)) Buildable.Community.AddProducer(this);
    }

    public override void Deactivate()
    {
        base.Deactivate();
        RemoveAllMalfunctions();
        // What it had begun is free for others.
        ResetSalvageProgress();
    }

    public override void Shutdown() => Deactivate();

    public override void Remove()
    {
        var town = Buildable.Community;
        town.Projects.Find(work => work.Properties == _projectProperties && work.Target == SceneObject)
            ?.Stop(ProjectFlags.BuildableRemoved);
        if (town.Producers.Contains(this)) town.RemoveProducer(this);
        ResetSalvageProgress();
        ExportResourceProvider?.Unregister();
        StopListening();
    }

    /// <summary>The building can be taken down once the drifter has left and the catch has been fetched.</summary>
    public override bool CanBeSalvaged() =>
        !SalvagingAgent.Exists() && Buildable.Inventory.ReturnIsEmpty(SubInventoryType.Export);

    public override List<Agent> GetWorkers(List<Agent> workers)
    {
        if (SalvagingAgent.Exists()) workers.AddUnique(SalvagingAgent);
        return workers;
    }

    public int GetItemsInProductionCount(ItemProperties itemProperties) => CurrentItem?.Properties == itemProperties ? 1 : 0;

    public bool CanRun() => Active && TimeManager.ReturnIsDayTime() && HasExportRoom;

    /// <summary>
    /// Begins to pull an item out. The one that the building had before keeps its progress; any other begins anew.
    /// </summary>
    public void StartSalvage(Item item, Agent agent)
    {
        if (CurrentItem is not null && CurrentItem != item) ResetSalvageProgress();
        (CurrentItem, SalvagingAgent) = (item, agent);
        if (_salvageSlots.Count > 0 && _salvageSlots.AreSlotsAvailable()) _salvageSlots.Attach(agent.Transform);
        FaceOpenWater(agent.Transform);
        agent.UpdateActivity(_drifterActivity);
        Buildable.ShowWork(true);
        item.Reserve();
        (SalvageTime, SalvageableState) = (ReturnSalvageTime(item), State.Salvaging);
    }

    // Neighbours can be built on any side of the building, also while somebody works here.
    void FaceOpenWater(Transform angler)
    {
        if (_castingTurns.Length == 0 || !_salvageSlots.IsAttached(angler)) return;
        var facing = _salvageSlots.TransformData[_salvageSlots.IndexOf(angler)].Rotation;
        foreach (var turn in _castingTurns)
        {
            angler.LocalRotation = Angles.FromEuler(facing + Vector3.UnitY * turn);
            var place = FishingLine.ReturnFloatPosition(angler);
            if (!Buildable.FreeformBlockerPolygons.Any(taken => taken.ReturnPointIsOverlapping(place))) return;
        }
        angler.LocalRotation = Angles.FromEuler(facing);
    }

    /// <summary>Does one frame of the drifter's work.</summary>
    public void Salvage(Agent agent)
    {
        if (SalvageableState != State.Salvaging)
            Log.Exception(new NotSupportedException($"'{Buildable.Name}' can't salvage in the state {SalvageableState}."), this);
        else if (CanRun() && IsCurrentItemSalvageable())
        {
            SalvageProgress += agent.Attributes.ReturnAttributeModifier(_drifterAttribute) * Clock.Delta;
            if (SalvageProgress >= SalvageTime) SalvageableState = State.SalvagingFinished;
        }
        else SalvageableState = State.SalvagingInterupted;
    }

    /// <summary>The drifter's hands let go of the catch.</summary>
    public bool SalvageItem([NotNullWhen(true)] out Item? caught)
    {
        var item = CurrentItem!;
        ResetSalvageProgress();
        if (!item.TryTakeFromInventory(out caught))
        {
            Log.Error($"Salvager '{Buildable.Name}' was unable to salvage '{item.Properties.Name}'.", this);
            return false;
        }
        Buildable.Inventory.AddItem(caught, SubInventoryType.Export);
        ItemEvent.Dispatch(GameEventType.ItemSalvagered, caught);
        return true;
    }

    public void StopSalvage(Agent agent)
    {
        if (!IsCurrentItemSalvageable()) ResetSalvageProgress();
        if (_salvageSlots.IsAttached(agent.Transform))
            _salvageSlots.Detach(agent.Transform, GameManager.AgentManager?.AgentParent);
        Buildable.ShowWork(false);
        (SalvagingAgent, SalvageableState) = (null, State.None);
    }

    public void ResetSalvageProgress()
    {
        CurrentItem?.CancelReservation();
        (SalvageProgress, SalvageableState, CurrentItem, _cachedClosestAvailableItem) = (0, State.None, null, null);
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new SalvagerPersistentData(this);

    public override void RestoreReferences(IBuildableExtendablePersistentData persistentData)
    {
        if (persistentData is not SalvagerPersistentData record) return;
        (SalvageProgress, CurrentItem) = (record.SalvageProgress, record.CurrentItem);
        CurrentItem?.Reserve();
        foreach (var index in record.DisabledSalvageableCategories)
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind))
                foreach (var category in _salvageableCategories) category.Enabled &= category.MainItemProperties != kind;
    }
}

[Serializable]
public sealed class SalvagerPersistentData(Salvager salvager) : BuildableExtendablePersistentData<Salvager>(salvager)
{
    public PersistentReference<Item>.Reference? CurrentItem = salvager.CurrentItem;
    public float SalvageProgress = salvager.SalvageProgress;
    public int[] DisabledSalvageableCategories =
    [
        .. salvager.SalvageableCategories.Where(category => !category.Enabled)
            .Select(category => category.MainItemProperties.GetPersistentIndex()),
    ];

    public override void RestoreReferences() => Instance.OrNull()?.RestoreReferences(this);
}

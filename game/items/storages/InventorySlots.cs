namespace WrackleGame;

/// <summary>
/// Shelves: one look for each item of a partition, as far as there are places. The whole town shares the idle looks.
/// </summary>
public sealed class InventorySlots : Slots
{
    const float LayerHeight = 0.72f;

    static readonly PerScene<Dictionary<ItemProperties, Queue<StorageVisual>>> CachedVisuals = new(() => []);
    static readonly PerScene<Transform?> CachedVisualParent = new(() => null);

    /// <summary>The model's anchors of this name are its places, unless places are authored.</summary>
    [Authored] string _anchor = "shelf";

    /// <summary>Stacks copies of the top layer until every item of a full partition has a place.</summary>
    [Authored] bool _canGenerateSlots;
    [Authored] int _topLayerVisualAmount = 1;

    // By place. A place whose kind stays keeps its look, so that one item coming or going moves little.
    readonly List<StorageVisual?> _activeVisuals = [];
    Inventory? _inventory;
    SubInventoryType _inventoryType;
    OutlineRendererComponent? _outlineRenderer;

    public void Initialize(Inventory inventory, SubInventoryType inventoryType, OutlineRendererComponent? outlineRenderer)
    {
        if (!Parent.Exists()) return;
        (_inventory, _inventoryType, _outlineRenderer) = (inventory, inventoryType, outlineRenderer);
        inventory.InventoryUpdatedEvent.Add(UpdateSlot);
        if (Count == 0) TakePlacesFromModel();
        if (_canGenerateSlots) GenerateSlots(inventory.ReturnCapacity(inventoryType));
        GameEventDispatcher.AddListener(GameEventType.DevTools_UpdateResourceVisuals, OnResourceVisualsToggled);
    }

    public void Remove()
    {
        _inventory.OrNull()?.InventoryUpdatedEvent.Remove(UpdateSlot);
        GameEventDispatcher.RemoveListener(GameEventType.DevTools_UpdateResourceVisuals, OnResourceVisualsToggled);
    }

    public void UpdateSlot()
    {
        if (!_inventory.Exists() || !Parent.Exists()) return;
        var isShown = _inventory.HasSubInventory(_inventoryType) && !GeneralDevTools.ResourceVisualsDisabled;
        var filled = isShown ? Fill(_inventory.ReturnInventory(_inventoryType)!) : 0;
        for (var place = filled; place < _activeVisuals.Count; place++) Vacate(place);
    }

    public static void CacheVisual(StorageVisual visual)
    {
        if (!CachedVisualParent.Value.Exists())
            CachedVisualParent.Value = new SceneObject("CachedInventorySlotsParent").Transform;
        visual.SceneObject.SetActive(false);
        visual.Transform.SetParent(CachedVisualParent.Value, keepWorld: false);
        CachedVisuals.Value.GetOrCreate(visual.ItemProperties).Enqueue(visual);
    }

    /// <summary>None for a kind that has no look.</summary>
    [OnlyAlive]
    public static StorageVisual? ReturnOrCreateCachedVisual(ItemProperties properties)
    {
        var idle = CachedVisuals.Value.GetOrCreate(properties);
        while (idle.TryDequeue(out var cached))
            if (cached.Exists()) return cached;
        var made = properties.StorageVisualPrefab.OrNull()?.Instantiate();
        made.OrNull()?.Initialize(properties);
        return made.OrNull();
    }

    void TakePlacesFromModel()
    {
        PlaceAtAnchors(_anchor);
        _topLayerVisualAmount = Count;
    }

    void GenerateSlots(int capacity)
    {
        if (Count == 0 || capacity <= Count || capacity == int.MaxValue) return;
        var layerSize = Math.Clamp(_topLayerVisualAmount, 1, Count);
        for (var levels = (capacity - Count + layerSize - 1) / layerSize; levels > 0; levels--)
        {
            Array.Resize(ref TransformData, Count + layerSize);
            for (var i = Count - 1; i >= Count - layerSize; i--)
            {
                TransformData[i] = TransformData[i - layerSize];
                TransformData[i].Position.Y += LayerHeight;
                TransformData[i].Rotation.Y += Dice.Shared.Range(-180, 180);
            }
        }
    }

    // With more items than places each kind gets its share, so that the first to arrive doesn't hide all others.
    int Fill(SubInventory partition)
    {
        var (places, place, passed) = (Math.Min(Count, partition.Count), 0, 0);
        foreach (var slot in partition.Slots)
        {
            passed += slot.Count;
            while (place < places && (place + 0.5f) * partition.Count / places < passed) Show(place++, slot.ItemProperties);
        }
        return places;
    }

    void Show(int place, ItemProperties kind)
    {
        if (place == _activeVisuals.Count) _activeVisuals.Add(null);
        if (_activeVisuals[place].OrNull()?.ItemProperties == kind) return;
        Vacate(place);
        if (ReturnOrCreateCachedVisual(kind) is not { } visual) return;
        _activeVisuals[place] = visual;
        visual.Transform.SetParent(Parent, keepWorld: false);
        TransformData[place].Apply(visual.Transform);
        visual.SceneObject.SetActive(true);
        _outlineRenderer.OrNull()?.UpdateStorageVisual(visual, true);
    }

    void Vacate(int place)
    {
        if (_activeVisuals[place].OrNull() is not { } visual) return;
        _activeVisuals[place] = null;
        _outlineRenderer.OrNull()?.UpdateStorageVisual(visual, false);
        CacheVisual(visual);
    }

    void OnResourceVisualsToggled(GameEvent? gameEvent) => UpdateSlot();
}

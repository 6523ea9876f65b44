/*
 * Shows a finished bird house and writes the player's switches back to it. Activate sets up the
 * slots, toggles and storage view once per opening, and OnLateFrame then refreshes rations and
 * residents every frame. The toggle handlers are attached once and act on whichever house or group
 * was assigned last, so one must be set before a click. Toggles are set without notifying, so that
 * showing a state does not write it back.
 */
namespace WrackleGame;

/// <summary>Who lives in a bird house, what they have to eat, what they may fetch and what they have brought.</summary>
public sealed class BirdHousePanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<BirdEntry> _birdEntries = new();
    [Authored] SceneObject _noBirdsNotice = null!;
    [Authored] ChildBehaviourCache<RationedFoodSlot> _rations = new();
    [Authored] ChildBehaviourCache<BirdHousePanelSalvageToggle> _salvageToggles = new();
    [Authored] Toggle _foodRefillToggle = null!, _itemExportToggle = null!;
    [Authored] InventoryView _storageView = null!;

    BirdHouse? _birdHouse;

    public BuildablePanelElementId Id => BuildablePanelElementId.Birdhouse;

    protected override void OnCreated()
    {
        _foodRefillToggle.ValueChanged.Add(isOn => _birdHouse!.RefillFood = isOn);
        _itemExportToggle.ValueChanged.Add(isOn => _birdHouse!.EnableItemExport(isOn));
    }

    protected override void OnLateFrame()
    {
        if (!_birdHouse.Exists()) return;
        // Slots are made in the order of the places in Activate, so a slot's index is also the
        // number of its ration.
        for (var place = 0; place < _rations.Count; place++)
            _rations[place].UpdatePortion(_birdHouse.ReturnRation(place), _birdHouse.ConversionRate);
        _noBirdsNotice.SetActive(_birdHouse.Birds.Count == 0);
        // The residents are listed anew each frame, so names, states and arrivals show up without
        // the house having to report them.
        _birdEntries.Reset();
        foreach (var bird in _birdHouse.Birds) _birdEntries.Get(active: true).Initialize(bird);
        _birdEntries.Trim();
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        // Hiding comes first, so a building that is unfinished or has no bird house leaves the
        // panel hidden when false is returned.
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _birdHouse)) return false;
        SceneObject.SetActive(true);
        _rations.Reset();
        for (var place = 0; place < _birdHouse.BirdCapacity; place++)
            _rations.Get(active: true).Initialize(_birdHouse.FoodSource);
        _rations.Trim();
        _salvageToggles.Reset();
        foreach (var group in _birdHouse.ItemGroups) _salvageToggles.Get(active: true).Initialize(group);
        _salvageToggles.Trim();
        _foodRefillToggle.SetIsOnWithoutNotify(_birdHouse.RefillFood);
        _itemExportToggle.SetIsOnWithoutNotify(_birdHouse.ExportItems);
        _storageView.Initialize(buildable.Inventory, SubInventoryType.Storage);
        // Fills in the rations and residents at once, as the slots made above have only their
        // pictures so far.
        OnLateFrame();
        return true;
    }

    public void Deactivate() => SceneObject.SetActive(false);
}

/// <summary>Switches one group of debris on or off, and counts what floats of it within the gulls' reach.</summary>
public sealed class BirdHousePanelSalvageToggle : AnimatedToggle
{
    [Authored] InventoryPanelItemSlot _itemSlot = null!;
    [Authored] SceneObject _tick = null!;

    ItemPropertiesGroup? _group;
    int _count;

    protected override void OnCreated()
    {
        base.OnCreated();
        ValueChanged.Add(isOn => _group!.Enabled = isOn);
    }

    protected override void OnLateFrame()
    {
        _tick.SetActive(IsOn);
        // The slot is redrawn only when the number of items changes. Initialize sets _count to -1,
        // which no list can have, so a newly assigned group is drawn even with 0 items.
        if (_group is null || _group.Items.Count == _count) return;
        _count = _group.Items.Count;
        _itemSlot.Initialize(_group.UIProperties, _count, showCounter: true);
    }

    public void Initialize(ItemPropertiesGroup group)
    {
        (_group, _count) = (group, -1);
        SetIsOnWithoutNotify(group.Enabled);
        OnLateFrame();
    }
}

/// <summary>One bird's ration: a picture of the food, of which as much is in colour as is left.</summary>
public sealed class RationedFoodSlot : UiElement
{
    [Authored] Image _image = null!, _shadow = null!;
    [Authored] ItemTooltip _tooltip = null!;

    public void Initialize(ItemProperties food)
    {
        _image.Sprite = _shadow.Sprite = food.InventorySprite;
        _tooltip.Initialize(food);
    }

    /// <summary>
    /// The cast keeps the fraction: 1 portion of 4 fills 0.25 of the image, where whole-number
    /// division would give 0.
    /// </summary>
    public void UpdatePortion(int portions, int capacity) => _image.FillAmount = (float)portions / capacity;
}

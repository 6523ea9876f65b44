namespace WrackleGame;

/// <summary>What an angler's hut or a derrick takes, how far the next catch is, and what waits to be fetched.</summary>
public sealed class SalvagerPanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<SalvagerPanelToggle> _toggleCache = new();
    [Authored] Image _progressBar = null!;
    [Authored] Image _currentItem = null!;
    [Authored] InventoryView _exportInventoryView = null!;

    Salvager? _salvager;

    public BuildablePanelElementId Id => BuildablePanelElementId.Fisher;

    protected override void OnLateFrame()
    {
        if (!_salvager.Exists()) return;
        _progressBar.FillAmount = _salvager.NormalizedSalvageProgress;
        _currentItem.Enabled = _salvager.CurrentItem is not null;
        _currentItem.Sprite = _salvager.CurrentItem?.Properties.InventorySprite;
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        Deactivate();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _salvager)) return false;
        _salvager.SalvageableItemsUpdated.Add(UpdateToggles);
        SceneObject.SetActive(true);
        _exportInventoryView.Initialize(buildable.Inventory, SubInventoryType.Export);
        UpdateToggles();
        return true;
    }

    public void Deactivate()
    {
        _salvager.OrNull()?.SalvageableItemsUpdated.Remove(UpdateToggles);
        SceneObject.SetActive(false);
    }

    void UpdateToggles()
    {
        _toggleCache.Reset();
        foreach (var category in _salvager!.SalvageableCategories) _toggleCache.Get(active: true).Initialize(category);
        _toggleCache.Trim();
    }
}

/// <summary>Switches one category on or off, and counts what floats of it within reach.</summary>
public sealed class SalvagerPanelToggle : AnimatedToggle
{
    [Authored] InventoryPanelItemSlot _itemSlot = null!;
    [Authored] SceneObject _tick = null!;

    protected override void OnLateFrame() => _tick.SetActive(IsOn);

    public void Initialize(Salvager.SalvageableCategory category)
    {
        base.Initialize(category);
        _itemSlot.Initialize(category.MainItemProperties, category.Items.Count, showCounter: true);
    }
}

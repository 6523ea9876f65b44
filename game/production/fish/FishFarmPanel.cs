namespace WrackleGame;

/// <summary>The fish pens, one kind of fish at a time: the feed, the hatchery, the nursery and the kind's figures.</summary>
public sealed class FishFarmPanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<FishFarmPanelTab> _tabs = new();
    [Authored] Label _nameField = null!;
    [Authored] InventoryPanelItemSlot _dailyConsumptionSlot = null!;
    [Authored] UnitField _availableFeedField = null!, _dailyConsumptionField = null!;
    [Authored] FishFarmHatcheryPage _hatcheryPage = null!;
    [Authored] FishFarmNurseryPage _nurseryPage = null!;
    [Authored] FishFarmInfoPage _infoPage = null!;

    AquaFarm? _aquaFarm;

    public BuildablePanelElementId Id => BuildablePanelElementId.FishFarm;

    protected override void OnLateFrame()
    {
        if (!_aquaFarm.Exists()) return;
        _aquaFarm.ItemDistributer.TryReturnItemToDistribute(_aquaFarm.ActiveFishProperties.FeedItemProperties, out var feed);
        _availableFeedField.Show(feed?.Available ?? 0);
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        StopListening();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _aquaFarm)) return false;
        _aquaFarm.UpdatedEvent.Add(UpdateValues);
        SceneObject.SetActive(true);
        UpdateValues();
        OnLateFrame();
        return true;
    }

    public void Deactivate()
    {
        StopListening();
        SceneObject.SetActive(false);
    }

    public void UpdateValues()
    {
        var (farm, kind) = (_aquaFarm!, _aquaFarm!.ActiveFishProperties);
        _tabs.Reset();
        foreach (var offered in farm.AvailableFishProperties) _tabs.Get(active: true).Initialize(farm, offered);
        _tabs.Trim();
        _nameField.Text = kind.BroodItemProperties.LocalizedName;
        var grams = Numbers.CeilToInt(kind.FeedConsumptionPerDay * farm.ReturnBroodstockCount(kind))
            + Numbers.CeilToInt(kind.FeedConsumptionPerDay * farm.ReturnConsumingFishCount(kind));
        var items = Numbers.CeilToInt((float)grams / farm.ItemDistributer.UnitsPerItem);
        _dailyConsumptionSlot.Initialize(kind.FeedItemProperties, items, showCounter: true);
        _dailyConsumptionField.Show(grams);
        _hatcheryPage.Initialize(farm, kind);
        _nurseryPage.Initialize(farm, kind);
        _infoPage.Initialize(farm, kind);
    }

    void StopListening()
    {
        _aquaFarm.OrNull()?.UpdatedEvent.Remove(UpdateValues);
        _aquaFarm = null;
    }
}

/// <summary>Makes a kind of fish the farm's active one.</summary>
public sealed class FishFarmPanelTab : UiElement
{
    [Authored] Toggle _toggle = null!;
    [Authored] Image _icon = null!;
    [Authored] ItemTooltip _tooltip = null!;

    AquaFarm _farm = null!;
    FishProperties _fishProperties = null!;

    protected override void OnCreated() => _toggle.ValueChanged.Add(_ => _farm.SetActiveFishProperties(_fishProperties));

    public void Initialize(AquaFarm farm, FishProperties kind)
    {
        (_farm, _fishProperties, _icon.Sprite) = (farm, kind, kind.HarvestProperties.InventorySprite);
        _tooltip.Initialize(kind.HarvestProperties);
        _toggle.SetIsOnWithoutNotify(kind == farm.ActiveFishProperties);
    }
}

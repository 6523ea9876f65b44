namespace WrackleGame;

/// <summary>The young fish of one kind.</summary>
public sealed class FishFarmNurseryPage : UiElement
{
    [Authored] Label _countField = null!;
    [Authored] UnitField _dailyConsumptionField = null!;
    [Authored] SceneObject _emptyLabel = null!;
    [Authored] ChildBehaviourCache<FishFarmNurserySlot> _slots = new();

    public void Initialize(AquaFarm farm, FishProperties kind)
    {
        _countField.Text = $"{farm.ReturnFishCount(kind)}";
        _dailyConsumptionField.Show(kind.FeedConsumptionPerDay * farm.ReturnConsumingFishCount(kind));
        _slots.Reset();
        foreach (var fish in farm.Fishes)
            if (fish.FishProperties == kind) _slots.Get(active: true).Initialize(fish);
        _slots.Trim();
        _emptyLabel.SetActive(_slots.Count == 0);
    }
}

/// <summary>One young fish: how far it has grown, and whether it goes hungry.</summary>
public sealed class FishFarmNurserySlot : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Image _progressSlider = null!;
    [Authored] SceneObject _hungryMark = null!;

    public AquaFarm.Fish Fish { get; private set; } = null!;

    protected override void OnLateFrame()
    {
        _progressSlider.FillAmount = Fish.Progress;
        _hungryMark.SetActive(Fish.Hungry);
    }

    public void Initialize(AquaFarm.Fish fish)
    {
        (Fish, _icon.Sprite) = (fish, fish.FishProperties.HarvestProperties.InventorySprite);
        OnLateFrame();
    }
}

namespace WrackleGame;

/// <summary>The places for broodfish, which all kinds share, and the buttons that add and remove one of the shown kind.</summary>
public sealed class FishFarmHatcheryPage : UiElement
{
    [Authored] Label _countField = null!;
    [Authored] UnitField _dailyConsumptionField = null!;
    [Authored] ChildBehaviourCache<FishFarmHatcherySlot> _slots = new();
    [Authored] Button _addButton = null!, _removeButton = null!;

    AquaFarm? _farm;

    protected override void OnCreated()
    {
        _addButton.Clicked.Add(() => _farm.OrNull()?.AddBroodFish());
        _removeButton.Clicked.Add(() => _farm.OrNull()?.RemoveBroodFish());
    }

    public void Initialize(AquaFarm farm, FishProperties kind)
    {
        _farm = farm;
        var count = farm.ReturnBroodstockCount(kind);
        _countField.Text = $"{count}";
        _dailyConsumptionField.Show(kind.FeedConsumptionPerDay * count);
        _addButton.Interactable = farm.Broodstock.Count < farm.FishCountMaximum;
        _removeButton.Interactable = count > 0;
        _slots.Reset();
        for (var i = 0; i < farm.FishCountMaximum; i++)
            _slots.Get(active: true).Initialize(farm.Broodstock.ElementAtOrDefault(i), kind);
        _slots.Trim();
    }
}

/// <summary>One place of the hatchery.</summary>
public sealed class FishFarmHatcherySlot : UiElement
{
    /// <summary>The names are also those of the slot's <see cref="GraphicStates"/>.</summary>
    public enum State { None = 0, Empty = 1, ReserveItem = 2, ImportItem = 3, Hungry = 4, Active = 5 }

    const float OtherKindAlpha = 0.4f;

    [Authored] Image _icon = null!;
    [Authored] Image _slider = null!;
    [Authored] CanvasGroup _look = null!;
    [Authored] GraphicStates[] _graphicStates = [];

    State _activeState;

    public AquaFarm.Fish? BroodFish { get; private set; }

    protected override void OnLateFrame()
    {
        _slider.FillAmount = BroodFish?.Progress ?? 0;
        if (EvaluateState() == _activeState) return;
        _activeState = EvaluateState();
        foreach (var graphic in _graphicStates) graphic.SetState($"{_activeState}");
    }

    public void Initialize(AquaFarm.Fish? broodfish, FishProperties activeFishProperties)
    {
        BroodFish = broodfish;
        _icon.Sprite = broodfish?.FishProperties.BroodItemProperties.InventorySprite;
        _look.Alpha = broodfish is null || broodfish.FishProperties == activeFishProperties ? 1 : OtherKindAlpha;
        OnLateFrame();
    }

    public State EvaluateState() => BroodFish switch
    {
        null => State.Empty,
        { BroodItem: null } => State.ReserveItem,
        _ when BroodFish.IsWatingForBroodItem() => State.ImportItem,
        { Hungry: true } => State.Hungry,
        _ => State.Active,
    };
}

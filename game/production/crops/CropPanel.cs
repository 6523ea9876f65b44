namespace WrackleGame;

/// <summary>A field's crops, a tab for each kind: what the kind needs and yields, and when each plant is due.</summary>
public sealed class CropPanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<CropPanelTab> _tabs = new();
    [Authored] Image _icon = null!;
    [Authored] Label _name = null!, _growthRate = null!, _growthCycle = null!;
    [Authored] UnitField _waterRequirement = null!, _waterConsumption = null!;
    [Authored] ChildBehaviourCache<CropPanelProgressBar> _progressBars = new();
    [Authored] InventoryPanelItemSlot _yield = null!;
    [Authored] Button _guideButton = null!;
    [Authored] ThermometerPanel _thermometer = null!;
    /// <summary>What means nothing where the weather spares crops.</summary>
    [Authored] SceneObject _climate = null!;

    List<Decoration> _crops = [];
    CropDecorationProperties? _selectedCrop;

    public BuildablePanelElementId Id => BuildablePanelElementId.Field;

    protected override void OnCreated() => _guideButton.Clicked.Add(OpenCropInGlossary);

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!finished || !buildable.TryReturnBuildableExtendable<DecorationSlots>(out var field)) return false;
        _crops = field.Decorations.FindAll(decoration => decoration.Properties is CropDecorationProperties);
        var kinds = _crops.Select(crop => (CropDecorationProperties)crop.Properties).Distinct().ToList();
        if (kinds.Count == 0) return false;
        SceneObject.SetActive(true);
        _tabs.Reset();
        foreach (var kind in kinds) _tabs.Get(active: true).Initialize(this, kind);
        _tabs.Trim();
        SetSelectedCrop(kinds.Find(kind => kind == _selectedCrop) ?? kinds[0]);
        return true;
    }

    public void Deactivate()
    {
        _crops.Clear();
        SceneObject.SetActive(false);
    }

    public void SetSelectedCrop(CropDecorationProperties kind)
    {
        _selectedCrop = kind;
        for (var i = 0; i < _tabs.Count; i++) _tabs[i].ShowSelection(kind);
        (_icon.Sprite, _name.Text) = (kind.Icon, kind.Name);
        _growthRate.Text = $"{Numbers.RoundToInt(100 * (WeatherManager.GetCropModifier(kind)?.Efficiency ?? 1))}%";
        _climate.SetActive(WeatherManager.HasFlag(WeatherFlags.CropModifiers));
        _thermometer.SetSelectedCrop(kind);
        _yield.Initialize(kind.Yield.ItemProperties, kind.Yield.Amount, showCounter: true);
        _waterRequirement.Show(kind.WaterRequirement);
        _waterConsumption.Show(kind.WaterConsumption);
        _growthCycle.Text = kind.GetGrowthCycleFormatted();
        _progressBars.Reset();
        foreach (var crop in _crops)
            if (crop.Exists() && crop.Properties == kind) _progressBars.Get(active: true).Initialize(crop);
        _progressBars.Trim();
    }

    public void OpenCropInGlossary() =>
        StringEvent.Dispatch(GameEventType.OpenSurvivalGuidePage, _selectedCrop!.SurvivalGuideIdentifier);
}

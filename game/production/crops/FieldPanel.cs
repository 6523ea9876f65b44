namespace WrackleGame;

/// <summary>A field's beds with what grows in each, the harvest that waits, and the way to the seeds.</summary>
public sealed class FieldPanel : UiElement, IBuildablePanelElement
{
    [Authored] SceneObject _exportTitle = null!;
    [Authored] ChildBehaviourCache<InventoryPanelItemSlot> _exportSlotPrefab = new();
    [Authored] GridLayout _gridLayoutGroup = null!;
    [Authored] ChildBehaviourCache<FieldSlot> _fieldSlotPrefab = new();
    [Authored] BuildableCategory _cropsCategory = null!;
    [Authored] Button _plantButton = null!;
    [Authored] float _plantingZoomLevel;

    DecorationSlots? _field;

    public BuildablePanelElementId Id => BuildablePanelElementId.Field;

    protected override void OnCreated() => _plantButton.Clicked.Add(ToggleCropsPanel);

    public bool Activate(Buildable buildable, bool finished)
    {
        StopListening();
        if (!finished || !buildable.TryReturnBuildableExtendable(out _field)) return false;
        if (!_field.AcceptsDecorationType(DecorationType.Crop)) return false;
        SceneObject.SetActive(true);
        _gridLayoutGroup.ConstraintCount = _field.Width;
        _field.DecorationInventoryUpdated.Add(UpdateExportSlots);
        _plantButton.Interactable =
            BuildableSettings.Current.Decorations.Any(kind => kind.Category == _cropsCategory && kind.IsUnlocked());
        _fieldSlotPrefab.Reset();
        for (var index = 0; index < _field.Slots.Length; index++)
            _fieldSlotPrefab.Get(active: true).InitializeSlot(_field.Decorations.Find(crop => crop.SlotIndices.Contains(index)));
        _fieldSlotPrefab.Trim();
        UpdateExportSlots();
        return true;
    }

    public void Deactivate()
    {
        StopListening();
        SceneObject.SetActive(false);
    }

    public void ToggleCropsPanel()
    {
        GameManager.UIManager?.DisplayPanel(PanelID.DecorationCreation, _cropsCategory);
        // The beds may lie under this very panel.
        if (_field.Exists()) CameraController.Instance.OrNull()?.Lock(_field.Buildable.Transform, _plantingZoomLevel);
    }

    void UpdateExportSlots()
    {
        _exportSlotPrefab.Reset();
        foreach (var harvest in _field!.ReturnAuditorCount().CountedItems)
            if (harvest.UnreservedCount > 0) _exportSlotPrefab.Get(active: true).Initialize(harvest);
        _exportSlotPrefab.Trim();
        _exportTitle.SetActive(_exportSlotPrefab.Count > 0);
    }

    void StopListening()
    {
        _field.OrNull()?.DecorationInventoryUpdated.Remove(UpdateExportSlots);
        _field = null;
    }
}

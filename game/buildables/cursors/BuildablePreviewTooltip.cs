namespace WrackleGame;

/// <summary>Floats above the building being placed: what it costs, and a warning while it overlaps something.</summary>
public sealed class BuildablePreviewTooltip : UiElement
{
    /// <summary>In the world, above the preview.</summary>
    [Authored] public float VerticalOffset = 5;
    [Authored] ChildBehaviourCache<BuildableTooltipItemSlot> _slots = null!;
    [Authored] SceneObject _overlappingIcon = null!;

    CountedItemProperty[] _slotItems = [];
    int _amount = 1;

    public bool IsOverlapping => _overlappingIcon.ActiveSelf;

    protected override void OnEnabled() => Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Add(UpdateSlots);

    protected override void OnDisabled() => Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Remove(UpdateSlots);

    public void EnableTooltip(Buildable buildable, int amount)
    {
        _slotItems = buildable.Properties.RequiredResources;
        SceneObject.SetActive(true);
        SetBuildableAmount(amount);
    }

    public void DisableTooltip() => SceneObject.SetActive(false);

    /// <summary>How many are placed at once.</summary>
    public void SetBuildableAmount(int amount)
    {
        _amount = amount;
        UpdateSlots();
    }

    public void SetLocation(Vector3 position)
    {
        if (CameraController.MainCamera is not { } camera || Transform.Parent is not RectTransform area) return;
        var onScreen = camera.WorldToScreen(position + Vector3.UnitY * VerticalOffset);
        RectTransform.PlaceWithin(area, new(onScreen.X, onScreen.Y), Vector2.Zero);
    }

    public void SetOverlapping(bool isOverlapping) => _overlappingIcon.SetActive(isOverlapping);

    void UpdateSlots()
    {
        _slots.Reset(true);
        foreach (var cost in _slotItems) _slots.Get(true).Initialize(cost, showAvailable: false, _amount);
        _slots.Trim();
    }
}

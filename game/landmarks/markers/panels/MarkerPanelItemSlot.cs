namespace WrackleGame;

/// <summary>A kind of item that is to be had somewhere, with a switch for whether drifters fetch it.</summary>
public sealed class MarkerPanelItemSlot : UiElement
{
    [Authored] InventoryPanelItemSlot _itemSlot = null!;
    [Authored] MarkerPanelToggle _toggle = null!;

    public ItemProperties Properties { get; private set; } = null!;

    /// <summary>Loses its listeners whenever the slot is filled.</summary>
    public Signal<ItemProperties> OnToggleEvent { get; } = new();

    public bool IsOn => _toggle is { Enabled: true, IsOn: true };

    protected override void OnCreated() => _toggle.OnToggleEvent.Add(() => OnToggleEvent.Raise(Properties));

    public void Initialize(
        ItemProperties properties, int markerCount, bool isEnabled, bool hideToggle = false, bool showCounter = true)
    {
        Properties = properties;
        _itemSlot.Initialize(properties, markerCount, showCounter);
        OnToggleEvent.Clear();
        _toggle.Show(!hideToggle);
        _toggle.Toggle(isEnabled || hideToggle, invokeOnToggleEvent: false);
    }

    public void SetMarkerCount(int markerCount) => _itemSlot.SetCount(markerCount);
}

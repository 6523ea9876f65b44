/*
 * Reports its kind of item to a callback when its toggle is switched on. Disabling the tab drops
 * the callback, so Initialize must run again before it can report anew.
 */
namespace WrackleGame;

/// <summary>A tab that stands for a kind of item.</summary>
public sealed class ItemPropertiesTab : UiElement
{
    [Authored] Toggle _toggle = null!;

    Action<ItemProperties>? _selectedCallback;

    public ItemProperties? ItemProperties { get; private set; }

    protected override void OnCreated() => _toggle.ValueChanged.Add(OnValueChanged);

    protected override void OnDisabled() => _selectedCallback = null;

    public void Initialize(ItemProperties itemProperties, bool isOn, Action<ItemProperties> selectedCallback)
    {
        (ItemProperties, _selectedCallback) = (itemProperties, selectedCallback);
        // Set silently, or setting up a tab would already count as a selection.
        _toggle.SetIsOnWithoutNotify(isOn);
    }

    void OnValueChanged(bool isOn)
    {
        if (isOn && ItemProperties is not null) _selectedCallback?.Invoke(ItemProperties);
    }
}

/*
 * Shows the item filter of the store it is bound to and passes clicks on to it. Toggles, buttons
 * and kind entries change the filter, not the display. The filter's update signal then sets a
 * flag, and the next late frame draws everything from the filter, so several changes in one frame
 * cost one redraw. Bind moves the subscription from store to store, and Deactivate ends it by
 * binding none.
 */
namespace WrackleGame;

/// <summary>Switches the categories and kinds that a store accepts, and copies them from one store to another.</summary>
public sealed class StorageFilterPanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<FilterUIInteractable> _filters = null!;
    [Authored] Button _allButton = null!;
    [Authored] Button _noneButton = null!;
    [Authored] Button _copyButton = null!;
    [Authored] Button _pasteButton = null!;
    [Authored] InventoryTagToggle[] _tagToggles = [];
    /// <summary>Hidden while there are fewer than two categories to choose from.</summary>
    [Authored] SceneObject _tagToggleRow = null!;

    Storage? _storage;
    bool _updateFilters;

    public BuildablePanelElementId Id => BuildablePanelElementId.StorageFilter;

    /// <summary>
    /// Null without a store or once the store is gone, which turns copying, pasting and toggling
    /// into no-ops.
    /// </summary>
    ItemFilter? Filter => _storage.OrNull()?.Filter;

    protected override void OnCreated()
    {
        _allButton.Clicked.Add(() => FilterSwitch(true));
        _noneButton.Clicked.Add(() => FilterSwitch(false));
        _copyButton.Clicked.Add(Copy);
        _pasteButton.Clicked.Add(Paste);
        foreach (var toggle in _tagToggles) toggle.ValueChanged.Add(ToggleTags);
    }

    protected override void OnEnabled()
    {
        UIEvent.Dispatch(UIEvent.Type.StorageFilter);
        OnFilterUpdate();
    }

    protected override void OnLateFrame()
    {
        if (_updateFilters) OnFilterUpdate();
    }

    /// <summary>Also while the store is still being built.</summary>
    public bool Activate(Buildable buildable, bool finished)
    {
        if (buildable.ReturnExtendable<Storage>() is not { ShowFilterPanel: true } storage) return false;
        // Comes before the panel is switched on, because OnEnabled draws at once and needs the new
        // store's filter by then.
        Bind(storage);
        _copyButton.SceneObject.SetActive(storage is not TownheartStorage);
        _pasteButton.SceneObject.SetActive(storage is not TownheartStorage);
        SceneObject.SetActive(true);
        return true;
    }

    public void Deactivate()
    {
        Bind(null);
        SceneObject.SetActive(false);
    }

    /// <summary>All kinds of the categories that are on.</summary>
    public void FilterSwitch(bool activate)
    {
        // A filter update raised in here only sets the flag, so the list isn't rebuilt while the
        // loop walks it.
        for (var i = 0; i < _filters.Count; i++) _filters[i].ActivateFilter(activate);
    }

    public void Copy()
    {
        Filter?.Copy();
        // The paste button depends on CanPaste, which is read only in a redraw.
        UpdateFilters();
    }

    public void Paste() => Filter?.Paste();

    public void ToggleTags(Item.Tags tags, bool enabled)
    {
        if (enabled) Filter?.AddAcceptedTags(tags);
        else Filter?.RemoveAcceptedTags(tags);
    }

    void Bind(Storage? storage)
    {
        // Filter is read through _storage, so the old store must be let go before the field
        // changes. Binding the same store twice still leaves one subscription.
        Filter?.OnUpdated.Remove(UpdateFilters);
        _storage = storage;
        Filter?.OnUpdated.Add(UpdateFilters);
        UpdateFilters();
    }

    void UpdateFilters() => _updateFilters = true;

    void OnFilterUpdate()
    {
        _updateFilters = false;
        if (Filter is not { } filter) return;
        foreach (var toggle in _tagToggles)
        {
            toggle.SceneObject.SetActive(Item.ContainsTagSet(filter.Tags, toggle.ItemTags));
            // With a notification this would run ToggleTags and write to the filter that is only
            // being shown.
            toggle.SetIsOnValueWithoutNotify(filter.AcceptsTags(toggle.ItemTags));
        }
        _tagToggleRow.SetActive(_tagToggles.Count(toggle => toggle.SceneObject.ActiveSelf) >= 2);

        _filters.Reset();
        foreach (var kind in ItemSettings.Current.ItemProperties)
            if (!kind.IsSuperItem && !kind.ExcludeFromItemFilter && filter.AcceptsTags(kind.Tags))
                _filters.Get(active: true).Initialize(kind, filter);
        _filters.Trim();
        _pasteButton.Interactable = filter.CanPaste();
    }
}

/*
 * Shows the town's Storage and Liquid counts as groups of slots side by side, and sizes the grids
 * and the scroll view to the canvas. An inventory update or SetOpen leads to OnInventoryUpdate,
 * which hands the counts to the groups and then calls UpdateLayout; a category toggle or a changed
 * column count goes to UpdateLayout directly. Updates are skipped while the strip is folded, so
 * SetOpen has to refresh on opening. The first group's grid serves as the measure for columns and
 * height, so at least one group must be authored.
 */
namespace WrackleGame;

/// <summary>
/// The strip of all that the town has, in groups. It is one row while that fits the screen, and wraps when it doesn't.
/// </summary>
public sealed partial class CommunityInventoryPanel : SceneBehaviour, IInventoryView
{
    /// <summary>On a canvas of the reference width.</summary>
    [Authored] int _maximumColumnCount = 20;
    [Authored] float _referenceWidth = 1400;
    /// <summary>Further rows scroll.</summary>
    [Authored] int _shownRows = 2;
    [Authored] InventoryPanelItemSlot _itemSlotPrefab = null!;
    [Authored] Group[] _groups = [];
    [Authored] InventoryTagToggle[] _tagToggles = [];
    [Authored] InventoryCapacityBar[] _capacityBars = [];
    [Authored] bool _openOnStart;
    [Authored] UIInteractable _foldButton = null!;
    [Authored] OpenCloseButton _openClosebutton = null!;
    [Authored] SceneObject _sheet = null!;
    /// <summary>The scroll view around the groups, which is told how large to be.</summary>
    [Authored] LayoutElement _view = null!;
    [Authored] float _scrollBarWidth = 16;
    [Authored] bool _allowsEjectingItems;

    CommunityInventory? _inventory;
    bool _open;
    int _columns;

    public bool AllowEject => _allowsEjectingItems;

    protected override void OnCreated()
    {
        base.OnCreated();
        foreach (var group in _groups) group.Initialize(_itemSlotPrefab, ItemSettings.Current.ItemProperties);
        foreach (var toggle in _tagToggles) toggle.ValueChanged.Add(ToggleGroup);
        _foldButton.Triggered.Add(ToggleMode);
    }

    protected override void OnEnabled()
    {
        _inventory = Community.PlayerCommunity?.Inventory;
        if (_inventory is null) return;
        _inventory.InventoryUpdatedEvent.Add(OnInventoryUpdate);
        foreach (var bar in _capacityBars) bar.Initialize(_inventory);
        OnInventoryUpdate();
    }

    protected override void OnStarted() => SetOpen(_openOnStart);

    protected override void OnLateFrame()
    {
        // As it was when the game was saved.
        if (_open && GameManager.UIManager is { } ui && ui.Flags.HasFlag(UIFlags.StoresFolded)) SetOpen(false);
        // A changed canvas width reaches the layout through this comparison; UpdateLayout stores
        // the new count, so it runs once for each change.
        if (ReturnColumnCount() != _columns) UpdateLayout();
    }

    protected override void OnDisabled() => _inventory?.InventoryUpdatedEvent.Remove(OnInventoryUpdate);

    public void ToggleMode()
    {
        SetOpen(!_open);
        if (GameManager.UIManager is not { } ui) return;
        // The flag must be cleared for the strip to stay open, because OnLateFrame folds it again
        // in any frame that finds StoresFolded set.
        if (_open) ui.Flags &= ~UIFlags.StoresFolded;
        else ui.Flags |= UIFlags.StoresFolded;
    }

    public void ToggleGroup(Item.Tags tag, bool toggled)
    {
        // HasFlag wants the whole of the toggle's tag within the group's, so one toggle can switch
        // several groups.
        foreach (var group in _groups)
            if (group.Tag.HasFlag(tag)) group.SetFiltered(toggled);
        UpdateLayout();
    }

    public void ThrowItem(ItemProperties itemProperties)
    {
        // Without an inventory the argument is null, and ThrowAway still dispatches its UI event
        // before it returns.
        if (_allowsEjectingItems) IInventoryView.ThrowAway(_inventory?.ReturnItem(itemProperties));
    }

    /// <summary>A group's share of the columns: all it needs when every slot fits into one row.</summary>
    public static int ReturnGroupColumns(int slots, int allSlots, int columns) =>
        columns >= allSlots ? slots : Math.Max(1, (int)MathF.Round((float)slots / allSlots * columns));

    void SetOpen(bool open)
    {
        _open = open;
        _sheet.SetActive(open);
        _openClosebutton.SetOpen(open);
        OnInventoryUpdate();
    }

    void OnInventoryUpdate()
    {
        if (_inventory is null || !_open) return;
        var counted = _inventory.ReturnStorageCount(SubInventoryType.Storage, SubInventoryType.Liquid).CountedItems;
        foreach (var group in _groups) group.Update(counted);
        UpdateLayout();
    }

    void UpdateLayout()
    {
        // Only a new column count resets the width to 0; otherwise the Math.Max below lets it grow
        // but not shrink.
        if (ReturnColumnCount() is var columns && columns != _columns) (_columns, _view.PreferredWidth) = (columns, 0);
        var allSlots = _groups.Sum(group => group.ActiveSlotCount);
        foreach (var group in _groups)
        {
            var (grid, slots) = (group.LayoutGroup, group.ActiveSlotCount);
            grid.SceneObject.SetActive(slots > 0);
            if (slots == 0) continue;
            // With 12 and 6 slots in 9 columns the shares are 6 and 3. The minimum of 1 can push
            // the sum over the total: 1 and 49 slots in 20 columns get 1 and 20.
            var share = ReturnGroupColumns(slots, allSlots, _columns);
            if (grid.ConstraintCount != share) grid.ConstraintCount = share;
        }
        var first = _groups[0].LayoutGroup;
        var (width, rows) = Measure([.. _groups.Where(group => group.ActiveSlotCount > 0)]);
        // It doesn't shrink, so that the categories' switches stay where they are when one is pressed.
        _view.PreferredWidth = Math.Max(_view.PreferredWidth, width);
        // Each row brings its gap, and the one after the last row is taken off: 2 rows of cells 50
        // high with a spacing of 4 give 2 * 54 - 4 = 104.
        _view.PreferredHeight = Math.Min(rows, _shownRows) * (first.CellSize.Y + first.Spacing.Y) - first.Spacing.Y;
    }

    (float Width, int Rows) Measure(Group[] shown)
    {
        var allSlots = shown.Sum(group => group.KindCount);
        var (width, rows) = (0f, 1);
        foreach (var group in shown)
        {
            var (grid, slots) = (group.LayoutGroup, group.KindCount);
            if (slots == 0) continue;
            var columns = ReturnGroupColumns(slots, allSlots, _columns);
            // Here too the last gap is taken off: 6 columns of 50 with a spacing of 4 and a
            // padding of 5 on either side take 6 * 54 - 4 + 10 = 330.
            width += columns * (grid.CellSize.X + grid.Spacing.X) - grid.Spacing.X + grid.Padding.Left + grid.Padding.Right;
            // Division rounded up: 13 slots in 6 columns give (13 + 5) / 6 = 3 rows. The tallest
            // group decides.
            rows = Math.Max(rows, (slots + columns - 1) / columns);
        }
        return (width + (rows > _shownRows ? _scrollBarWidth : 0), rows);
    }

    // The room beside the strip is the same on every screen; a wider one gives the strip more columns.
    int ReturnColumnCount()
    {
        if (GameManager.UIManager is not { } ui) return _maximumColumnCount;
        var grid = _groups[0].LayoutGroup;
        var designedWidth = grid.CellSize.X * _maximumColumnCount + _groups.Length * (grid.Padding.Left + grid.Padding.Right)
            + grid.Spacing.X * _maximumColumnCount / _groups.Length;
        // Integer division cuts the margin to a multiple of 4. For example, a designed width of
        // 1260 for 20 columns on a reference of 1400 leaves 140, at 63 a column: a canvas of 1400
        // gets 1260 / 63 = 20 columns, and one of 1800 gets 1660 / 63, cut to 26.
        var margin = (int)MathF.Ceiling(_referenceWidth - designedWidth) / 4 * 4;
        return (int)((ui.CanvasResolution.X - margin) / (designedWidth / _maximumColumnCount));
    }
}

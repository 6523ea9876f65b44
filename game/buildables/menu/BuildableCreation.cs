/*
 * Builds and runs the drawer in which placeable things are sorted into category tabs. Initialize
 * only waits for the game to start; MakeMenu then creates a tab and a card group per category,
 * fills them through MakeCreationToggles and subscribes to the town's changes. Those changes
 * merely set a flag, which OnLateFrame turns into a single refresh of the tabs. Opening the panel
 * with a category or a placeable as context also switches to the matching tab, and for a placeable
 * points out its card.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The drawer of cards from which the player picks what to place, one category at a time.</summary>
public class BuildableCreation : Panel, ScrollRectSelectionScroller.IProvider
{
    [Flags]
    public enum PlaceableFlags { Buildables = 1, Decorations = 2, Utilities = 4 }

    [Authored] RectTransform _board = null!;
    [Authored] SelectableGroup _categorieToggleSelectableGroup = null!;
    [Authored] ToggleGroup _categoriesToggleParent = null!;
    [Authored] Transform _buildableToggleGroupParent = null!;
    [Authored] SelectableGroup _buildableToggleGroupPrefab = null!;
    [Authored] BuildableCreationCategoryToggle _categoryPrefab = null!;
    [Authored] PlaceableFlags _placeableFlags = PlaceableFlags.Buildables | PlaceableFlags.Decorations | PlaceableFlags.Utilities;
    [Authored] CtlmapActionInfoBarContext? _actionInfoBarContext;

    readonly List<BuildableCreationCategoryToggle> _categoryToggles = [];
    /// <summary>
    /// Both are requests that wait to be picked up: the first by OnLateFrame, the second by whoever
    /// reads Reset.
    /// </summary>
    bool _updateCategories, _resetScrollRect;

    /// <summary>What the cards lie on; the panel itself is wider.</summary>
    public RectTransform Board => _board;

    /// <summary>
    /// Null while no tab is on.
    /// </summary>
    public SceneObject? SelectedSceneObject => ToggledCategory?.BuildableToggleGroup.SelectedSceneObject;

    /// <summary>
    /// Reading it also clears it, so a request is answered with true just once. Don't read it
    /// merely to look.
    /// </summary>
    public bool Reset => Interlocked.Exchange(ref _resetScrollRect, false);

    /// <summary>Opening it ends the architect's work, unless it is the architect's own drawer.</summary>
    protected virtual bool AnnouncesOpening => true;

    [OnlyAlive] BuildableCreationCategoryToggle? ToggledCategory => _categoryToggles.Find(toggle => toggle.IsOn);

    public override void Initialize() => GameEventDispatcher.AddListener(GameEventType.GameStart, MakeMenu);

    protected override void OnEnabled()
    {
        // Opening refreshes at once instead of through the flag, so the tabs are right before the
        // first late frame.
        _resetScrollRect = true;
        UpdateCategoryStates();
    }

    protected override void OnLateFrame()
    {
        if (_updateCategories) UpdateCategoryStates();
        if (!UIManager.IsPaused) StepCategoryByShoulders();
    }

    /// <summary>The player looks for a card. One that is open while he points elsewhere has only been left open.</summary>
    public static bool IsInUse => GameManager.UIManager?.OpenPanels.Exists(static open =>
        open.OpenPanel.OrNull() is BuildableCreation drawer
        && (WrackleInputManager.IsJoystick || drawer.Board.ScreenRect.Contains(WrackleInputManager.UIPosition))) ?? false;

    /// <summary>A drawer of these kinds has a card to show.</summary>
    public static bool HasCards(PlaceableFlags kinds) => Listed(kinds).Any(placeable => placeable.IsCategoryEnabled);

    /// <summary>What gets a card in a drawer of these kinds, once it is unlocked.</summary>
    static IEnumerable<IPlaceable> Listed(PlaceableFlags kinds)
    {
        var settings = BuildableSettings.Current;
        // Kinds that aren't asked for contribute an empty list, so the three can be joined without
        // branches. With Buildables | Utilities, the decorations drop out and the order of the
        // others stays.
        IEnumerable<IPlaceable> Of(PlaceableFlags kind, IEnumerable<IPlaceable> list) => kinds.HasFlag(kind) ? list : [];
        return Of(PlaceableFlags.Buildables, settings.Buildables)
            .Concat(Of(PlaceableFlags.Decorations, settings.Decorations))
            .Concat(Of(PlaceableFlags.Utilities, settings.Utilties))
            .Where(placeable => placeable.ShowToggle);
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && HasCards(_placeableFlags);

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (id != ID) return false;
        // Sent before the panel opens, so listeners have finished their own work by then; it goes
        // out even if base.Open then refuses.
        if (AnnouncesOpening) GameEventDispatcher.Dispatch(GameEventType.BuildableMenuToggled);
        if (!base.Open(id, context)) return false;
        var card = context as IPlaceable;
        // The context is either a category itself or a placeable that has one. Anything else, null
        // included, leaves the drawer open on whatever tab it has.
        if ((context as BuildableCategory ?? card?.Category) is not { } category) return true;
        if (!TryReturnCategoryToggle(category, out var tab)) return true;
        // The tab goes on before the card is pointed out, because switching it on is what
        // activates the group that holds the card. For a plain category card is null and no card
        // is pointed out.
        tab.IsOn = true;
        tab.BuildableToggles.Find(toggle => toggle.Placeable == card).OrNull()?.PointOut();
        return true;
    }

    public override void OnContainerStateChanged(PanelContainerState state)
    {
        if (state == PanelContainerState.Closing) _actionInfoBarContext.OrNull()?.Disable();
    }

    /// <summary>However much changes in a frame, the categories are looked at once, after it.</summary>
    public void UpdateCategories() => _updateCategories = true;

    public bool TryReturnCategoryToggle(
        BuildableCategory category, [NotNullWhen(true)] out BuildableCreationCategoryToggle? toggle) =>
        (toggle = _categoryToggles.Find(candidate => candidate.Category == category)).Exists();

    protected virtual void MakeCreationToggles()
    {
        // A placeable whose category has no tab is passed over silently.
        foreach (var placeable in Listed(_placeableFlags))
            if (TryReturnCategoryToggle(placeable.Category, out var toggle))
                toggle.TryAddBuildableToggle(placeable);
    }

    void MakeMenu(GameEvent? gameEvent)
    {
        // Removed before the checks below, so the menu gets one attempt per registration, whether
        // or not there is a player community.
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, MakeMenu);
        if (_categoryToggles.Count > 0 || Community.PlayerCommunity is not { } town) return;
        foreach (var category in BuildableSettings.Current.Categories)
        {
            var toggle = _categoryPrefab.Instantiate(_categoriesToggleParent.Transform);
            // Tabs begin hidden and off; UpdateCategoryStates later shows those with something to
            // offer and turns one on.
            toggle.Initialize(category, _buildableToggleGroupPrefab.Instantiate(_buildableToggleGroupParent), isOn: false);
            toggle.Group = _categoriesToggleParent;
            // Fires for a tab going off as well as on; either way the scroll position is to be
            // reset.
            toggle.ValueChanged.Add(_ => _resetScrollRect = true);
            _categoryToggles.Add(toggle);
        }
        // Needs the tabs from the loop above, since cards are handed out by looking up their
        // category's tab.
        MakeCreationToggles();
        town.Inventory.InventoryUpdatedEvent.Add(UpdateCategories);
        town.BuildablesUpdatedEvent.Add(UpdateCategories);
        town.MooringPointsUpdatedEvent.Add(UpdateCategories);
        town.BoatsUpdatedEvent.Add(UpdateCategories);
    }

    void UpdateCategoryStates()
    {
        // Cleared before the work, so a change reported while the tabs update is kept for the next
        // late frame.
        _updateCategories = false;
        foreach (var toggle in _categoryToggles) toggle.UpdateState();
        // The drawer never opens on a category that has no tab.
        if (ToggledCategory is not { SceneObject.ActiveSelf: true } && ShownCategories() is [var first, ..]) first.IsOn = true;
        // Comes last, once the visible tabs are settled, and keeps the current selection.
        _categorieToggleSelectableGroup.Initialize(clearSelected: false);
    }

    void StepCategoryByShoulders()
    {
        var step = WrackleInputManager.GetShoulderStep();
        // The pattern rules out an empty list, which has nothing to wrap around. With three tabs
        // shown and the last one on, a step of 1 gives index 3, which wraps to the first. Hidden
        // tabs are skipped because they aren't in the list.
        if (step != 0 && ShownCategories() is [_, ..] shown)
            shown.GetValueWrapped(shown.FindIndex(toggle => toggle.IsOn) + step).IsOn = true;
    }

    List<BuildableCreationCategoryToggle> ShownCategories() => _categoryToggles.FindAll(toggle => toggle.SceneObject.ActiveSelf);
}

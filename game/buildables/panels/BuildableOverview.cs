/*
 * Presents the town's standing buildings one category at a time, around the building that the
 * panel shows. Activate collects the categories in use and selects the building's own; the arrows
 * and icons go through SelectCategory, which redraws icons and rows by way of UpdateState. While
 * enabled, it also redraws when a building is placed or salvaged. A click on a row ends in
 * SelectBuildable, which moves the camera and the selection there.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Lists the town's buildings by category, so that the player can step from one to the next.</summary>
public sealed class BuildableOverview : UiElement, IBuildablePanelElement, ISelectableGroupFirstSelectedProvider
{
    /// <summary>The middle one shows the selected category.</summary>
    [Authored] BuildableOverviewCategory[] _categoryIcons = [];
    [Authored] Button _previousButton = null!;
    [Authored] Button _nextButton = null!;
    [Authored] Label _categoryLabel = null!;
    [Authored] ChildBehaviourCache<BuildableOverviewListItem> _buildableListItemCache = new();
    [Authored] float _selectBuildableZoomLevel;
    [Authored] BuildableCategory[] _categoriesToExclude = [];

    Buildable? _buildable;
    List<BuildableCategory> _categories = [];
    int _selectedCategoyIndex;

    // Any id but None has the panel collect it; it never asks the definition.
    public BuildablePanelElementId Id => BuildablePanelElementId.Activation;

    protected override void OnCreated()
    {
        _previousButton.Clicked.Add(PreviousCategory);
        _nextButton.Clicked.Add(NextCategory);
    }

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.BuildablePlaced, UpdateState);
        GameEventDispatcher.AddListener(GameEventType.BuildableSalvaged, UpdateState);
        // Activate fills the fields while this object may still be inactive, when UpdateState does
        // nothing, so the first drawing happens here.
        UpdateState(null);
        // The whole panel is one group, whose selection would stay on the page that has just gone.
        if (TryGetFirstSelected(out var row)) GetInParents<SelectableGroup>()?.TrySelect(row);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.BuildablePlaced, UpdateState);
        GameEventDispatcher.RemoveListener(GameEventType.BuildableSalvaged, UpdateState);
    }

    public bool Activate(Buildable buildable, bool finished)
    {
        _buildable = buildable;
        // Except and Intersect keep the order of the settings and drop duplicates, so each
        // category appears once, and only if a standing building belongs to it.
        _categories =
        [
            .. BuildableSettings.Current.Categories.Except(_categoriesToExclude)
                .Intersect(buildable.Community.StandingBuildables.Select(building => building.Properties.Category)),
        ];
        var index = _categories.IndexOf(buildable.Properties.Category);
        // Happens when the building's category is excluded or nothing of it is standing. The panel
        // answers false by deactivating this element.
        if (index < 0) return false;
        SelectCategory(index);
        SceneObject.SetActive(true);
        return true;
    }

    public void Deactivate()
    {
        _buildable = null;
        SceneObject.SetActive(false);
    }

    /// <summary>The row of the building that the panel shows.</summary>
    public bool TryGetFirstSelected([NotNullWhen(true)] out Selectable? control) =>
        (control = _buildableListItemCache.TryFind(row => row.IsCurrent, out var found) ? found.Get<Selectable>() : null)
            .Exists();

    public void PreviousCategory() => SelectCategory(_selectedCategoyIndex - 1);

    public void NextCategory() => SelectCategory(_selectedCategoyIndex + 1);

    public void SelectCategory(int index)
    {
        // Wrapping lets the arrows run in a circle: with 4 categories, -1 becomes 3 and 4 becomes
        // 0. UpdateCategory relies on the index being in range.
        _selectedCategoyIndex = Math.WrapIndex(index, _categories.Count);
        UpdateState(null);
    }

    void SelectBuildable(Buildable chosen)
    {
        // The building already shown is left alone, so a click on its row moves neither camera nor
        // tab.
        if (!chosen.Exists() || chosen == _buildable) return;
        CameraController.Instance.OrNull()?.Lock(chosen.Transform, _selectBuildableZoomLevel);
        if (chosen.GetInChildren<SelectionLink>() is { } link) Selector.Select(link);
        GetInParents<BuildablePanel>()?.GetInChildren<PanelTabContainer>()?.ToggleFirstTab();
    }

    void UpdateState(GameEvent? gameEvent)
    {
        if (!_buildable.Exists() || !IsActiveAndEnabled) return;
        UpdateCategory();
        UpdateBuildableList(_buildable);
    }

    /// <summary>Outwards from the middle, to the right and left in turn; a few categories keep their order that way.</summary>
    void UpdateCategory()
    {
        // Decides which side is filled first. With 2 categories and 5 icons, selecting the first
        // puts the second to its right, and selecting the second puts the first to its left, so
        // their order on screen stays the same.
        var side = _selectedCategoyIndex % 2 == 1 && _categories.Count < _categoryIcons.Length ? -1 : 1;
        for (var (step, offset) = (0, 0); step < _categoryIcons.Length; step++)
        {
            // Both values are computed from the old side. Starting to the right, the offsets run
            // 0, 1, -1, 2, -2, which fills 5 icons from the middle outwards.
            if (step > 0) (offset, side) = (offset + side * step, -side);
            var (icon, index) = (_categoryIcons[_categoryIcons.Length / 2 + offset], _selectedCategoyIndex + offset);
            // The index may lie outside the list; the lookup wraps it here and SelectCategory does
            // so on a click. It is declared inside the loop, so each callback keeps its own. Icons
            // beyond the number of categories are hidden, so none is shown twice.
            if (step < _categories.Count) icon.Initialize(_categories.GetValueWrapped(index), () => SelectCategory(index));
            else icon.SceneObject.SetActive(false);
        }
        _categoryLabel.Term = _categories[_selectedCategoyIndex].Name;
    }

    void UpdateBuildableList(Buildable shown)
    {
        _buildableListItemCache.Reset();
        if (shown.Community.CategorizedBuildables.TryGetValue(_categories[_selectedCategoyIndex], out var buildings))
        {
            // Has to come before the loop: Intersect keeps the order of its left side, so the rows
            // follow this sort.
            BuildableSettings.Current.SortBuildableList(buildings);
            // Dozens of walkways would bury the few buildings that anybody looks for.
            foreach (var building in buildings.Intersect(shown.Community.StandingBuildables)
                .Where(building => building == shown || !building.IsWalkway))
                _buildableListItemCache.Get(active: true).Initialize(building, building == shown, SelectBuildable);
        }
        _buildableListItemCache.Trim();
    }
}

public sealed class BuildableOverviewCategory : UiElement
{
    [Authored] Image _icon = null!;

    Action? _selectCallback;

    /// <summary>
    /// One listener for the icon's lifetime, which reads the field on each click. Initialize can
    /// therefore swap the callback without adding listeners.
    /// </summary>
    protected override void OnCreated() => Get<Button>()!.Clicked.Add(() => _selectCallback?.Invoke());

    public void Initialize(BuildableCategory category, Action callback)
    {
        (_icon.Sprite, _selectCallback, Get<Tooltip>()!.LocalizedText) = (category.IconSprite, callback, category.Name);
        SceneObject.SetActive(true);
    }
}

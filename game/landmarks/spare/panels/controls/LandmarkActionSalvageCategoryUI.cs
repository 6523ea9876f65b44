/*
 * Shows one salvage category and redraws it whenever its action reports a changed composition.
 * Initialize binds the card to an action and a category, and Refresh then derives the whole
 * display from that category. Clicks on switches and on the unlock button go back to the category.
 */
namespace WrackleGame;

/// <summary>A category of a landmark's goods as a card: a switch for each kind, and while it is locked a button to pay.</summary>
public sealed class LandmarkActionSalvageCategoryUI : UiElement
{
    [Authored] Label _descriptionText = null!, _unlockButtonText = null!;
    [Authored] SalvagePanel _salvagePanel = null!;
    [Authored] Button _unlockButton = null!;
    [Authored] SceneObject _overlay = null!, _completedIcon = null!;

    LandmarkActionSalvage? _action;
    LandmarkActionSalvage.Category? _category;

    /// <summary>
    /// The handlers are added once and read the fields when clicked, so they follow the card to a
    /// new category.
    /// </summary>
    protected override void OnCreated()
    {
        _unlockButton.Clicked.Add(Unlock);
        _salvagePanel.ItemSlotToggleEvent.Add(kind => _category?.ToggleItemFilter(kind));
    }

    protected override void OnEnabled() => Refresh();

    public void Initialize(LandmarkActionSalvage action, LandmarkActionSalvage.Category category)
    {
        // Must come before the fields change, or the former action would go on refreshing this
        // card.
        _action?.CompositionUpdated.Remove(Refresh);
        (_action, _category) = (action, category);
        action.CompositionUpdated.Add(Refresh);
        _descriptionText.Text = category.Label;
        if (category.TryReturnRequiredItemAndCost(out var item, out var cost))
            _unlockButtonText.Text = $"{cost} {item.LocalizedName}";
        SceneObject.SetActive(true);
        Refresh();
    }

    void Refresh()
    {
        // The card can be enabled before it has been given a category.
        if (_category is not { } category) return;
        _salvagePanel.SceneObject.SetActive(!category.IsCompleted);
        _salvagePanel.Enable();
        foreach (var (kind, left) in category.ReturnItemsLeft())
            if (left > 0) _salvagePanel.AddItemSlot(kind, left, category.IsItemFilterToggled(kind), hideToggle: false);
        _overlay.SetActive(!category.Unlocked);
        _unlockButton.SceneObject.SetActive(!category.Unlocked);
        _completedIcon.SetActive(category.IsCompleted);
    }

    void Unlock()
    {
        // The lock is checked before paying, so a click on an unlocked category costs nothing.
        if (_category is not { Unlocked: false } category || !category.TryPayPrice()) return;
        category.Unlocked = true;
        Refresh();
    }
}

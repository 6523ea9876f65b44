/*
 * Lists the salvageable kinds of one action and passes the player's switches back to it.
 * Initialize subscribes to the action and the panel and fills the row; disabling ends both
 * subscriptions, and only another Initialize restores them.
 */
namespace WrackleGame;

/// <summary>All that can be salvaged at a landmark in one row of kinds, without its categories.</summary>
public sealed class LandmarkActionSalvageUI : LandmarkActionUI
{
    [Authored] SalvagePanel? _salvagePanel;

    LandmarkActionSalvage? _action;

    /// <summary>
    /// Looks the panel up on first use if none was assigned or the assigned one is gone.
    /// </summary>
    SalvagePanel Panel => _salvagePanel = _salvagePanel.OrNull() ?? Get<SalvagePanel>()!;

    public override bool IsLandmarkActionUI(LandmarkAction action) => action is LandmarkActionSalvage;

    public override void Initialize(ILandmarkAction action)
    {
        base.Initialize(action);
        // Has to run while the field still holds the former action, because its handlers are the
        // ones to remove.
        StopListening();
        _action = (LandmarkActionSalvage)action;
        _action.CompositionUpdated.Add(Refill);
        Panel.ItemSlotToggleEvent.Add(_action.ToggleItemFilter);
        Refill();
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        StopListening();
    }

    void StopListening()
    {
        // The action is kept after removal, so this may run twice for the same one, on disabling
        // and on the next Initialize.
        if (_action is null) return;
        _action.CompositionUpdated.Remove(Refill);
        _salvagePanel!.ItemSlotToggleEvent.Remove(_action.ToggleItemFilter);
    }

    void Refill()
    {
        Panel.Enable();
        foreach (var counted in _action!.ReturnCountedSalvageableItems())
        {
            var (kind, left) = (counted.ItemProperties, counted.ReturnCount(InventoryAuditor.CountType.All));
            Panel.AddItemSlot(kind, left, _action.ReturnIsItemFilterToggled(kind), hideToggle: false);
        }
    }
}

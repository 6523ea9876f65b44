/*
 * Draws one required material as an icon with either a count or a tick. StateFor turns the
 * building phase into the state that UpdateSlot needs.
 */
namespace WrackleGame;

/// <summary>One material of a building site: how much of it is there, or a tick.</summary>
public sealed class BuildItemSlot : UiElement
{
    public enum SlotState { None = 0, CountingUp = 1, CountingDown = 2, All = 3, Checked = 4 }

    [Authored] Image _icon = null!;
    [Authored] Label _counter = null!;
    [Authored] SceneObject _checkmark = null!;
    [Authored] ItemTooltip _tooltip = null!;

    public static SlotState StateFor(BuildPhase phase) => phase switch
    {
        BuildPhase.Build => SlotState.Checked,
        BuildPhase.Deconstructing => SlotState.All,
        BuildPhase.HaulTo or BuildPhase.UpgradeHaulTo => SlotState.CountingUp,
        BuildPhase.HaulFrom or BuildPhase.UpgradeHaulFrom => SlotState.CountingDown,
        _ => SlotState.None,
    };

    public void UpdateSlot(int amount, CountedItemProperty requiredResources, SlotState slotState)
    {
        _icon.Sprite = requiredResources.ItemProperties.InventorySprite;
        _tooltip.Initialize(requiredResources.ItemProperties);
        if (slotState == SlotState.None) return;
        // These states do not depend on the inventory, so the passed amount is replaced by the
        // full one.
        if (slotState is SlotState.All or SlotState.Checked) amount = requiredResources.Amount;
        var isComplete = amount >= requiredResources.Amount;
        // Only counting up or Checked can end in a tick. With 5 of 5 present, CountingUp shows the
        // tick, while CountingDown and All show "5/5".
        var isTicked = isComplete && slotState is SlotState.CountingUp or SlotState.Checked;
        _checkmark.SetActive(isTicked);
        _counter.Text = isTicked ? "" : $"{amount}/{requiredResources.Amount}";
        _icon.Color = Color.White.WithAlpha(isComplete ? 1 : 0.6f);
    }
}

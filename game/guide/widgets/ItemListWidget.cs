/*
 * Adds one counter slot per entry below its own transform, for whoever hands it a list.
 */
namespace WrackleGame;

/// <summary>Items side by side, each with its count.</summary>
public sealed class ItemListWidget : ParameterWidget<ItemListWidget.Parameters>
{
    public sealed record Parameters(IReadOnlyList<CountedItemProperty> Items) : BaseParameters
    {
        /// <summary>
        /// False for an empty list and for one with only zero amounts. Show doesn't filter: a zero
        /// beside other amounts still gets its slot.
        /// </summary>
        public bool HasItems() => Items.Any(entry => entry.Amount > 0);
    }

    [Authored] ItemCounterSlot _itemCounterSlotPrefab = null!;

    protected override void Show(Parameters parameters)
    {
        foreach (var entry in parameters.Items)
            _itemCounterSlotPrefab.Instantiate(Transform).Initialize(entry.ItemProperties, entry.Amount, showCounter: true);
    }
}

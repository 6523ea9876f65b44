namespace WrackleGame;

/// <summary>The meals and drinks that nobody has claimed yet.</summary>
public sealed class RationsCounter : SceneBehaviour
{
    [Authored] Label _foodCounterText = null!, _waterCounterText = null!;

    protected override void OnStarted()
    {
        Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Add(UpdateCounter);
        UpdateCounter();
    }

    void UpdateCounter()
    {
        if (Community.PlayerCommunity?.Inventory is not { } stock) return;
        _foodCounterText.Text = $"{stock.ReturnItemContainingTagCount(Item.Tags.Food)}";
        _waterCounterText.Text = $"{stock.ReturnItemContainingTagCount(Item.Tags.Drink)}";
    }
}

/*
 * Shows the counts that Provisions gives for food and drink, drawn once at the start and again
 * whenever the player community's inventory changes.
 */
namespace WrackleGame;

/// <summary>The meals and drinks to spare.</summary>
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
        _foodCounterText.Text = $"{Provisions.ReturnCount(Item.Tags.Food)}";
        _waterCounterText.Text = $"{Provisions.ReturnCount(Item.Tags.Drink)}";
    }
}

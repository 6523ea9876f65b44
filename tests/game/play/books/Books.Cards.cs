using WrackleGame;

namespace Wrackle.Tests;

// The cards of the building drawers.
sealed partial class Books
{
    /// <summary>"Too little of its materials is free" is why a card is grey, and is true.</summary>
    [Look]
    public static IEnumerable<string> CardsAreLitWhileTheirCostIsFree()
    {
        // What waits in the architect's store is paid for.
        var cards = GameManager.UIManager!.OpenPanels.Select(container => container.OpenPanel).OfType<BuildableCreation>()
            .SelectMany(drawer => drawer.GetAllInChildren<BuildableToggle>())
            .Where(card => !card.IsOn && card is not StoredBuildableToggle).ToList();
        if (cards.Count == 0) yield break;
        var free = Community.Inventory.ResourceProviders.SelectMany(provider => provider.SubInventory.ReturnAllItems())
            .Where(item => !item.IsReserved).CountBy(item => item.Properties).ToDictionary();
        foreach (var card in cards)
        {
            var cost = (card.Placeable as PlaceableProperties)?.ReturnTooltipRequiredResources() ?? [];
            var lacking = Array.Find(cost, part => free.GetValueOrDefault(part.ItemProperties) < part.Amount);
            if (card.Interactable && lacking is not null)
                yield return $"The card {card.Name} is lit, though too little {lacking.ItemProperties} is free";
            if (!card.Interactable && lacking is null && card.Placeable.ReturnCanBePlaced(Community))
                yield return $"The card {card.Name} is grey for no reason";
        }
    }
}

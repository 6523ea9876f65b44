namespace WrackleGame;

// An objective that asks for goods: the player has done his part once they are ordered.
public abstract partial class QuestObjectiveBase
{
    /// <summary>A workshop for them stands in the town, and has no order.</summary>
    protected static bool AwaitsOrder(ItemProperties? goods)
    {
        var workshops = goods is null ? [] : Community.PlayerCommunity!.ProducersOf(goods).OfType<Producer>()
            .Where(workshop => workshop.Buildable.BuildPhase == BuildPhase.Finished).ToList();
        return workshops.Count > 0 && !workshops.Exists(workshop => workshop.GetItemsInProductionCount(goods!) > 0
            || workshop.Recipes.Exists(recipe => recipe.AmountToProduce != 0 && recipe.Properties.ReturnProducesItem(goods!)));
    }

    protected static bool HasBuoyAt(ItemProperties goods) =>
        Community.PlayerCommunity?.Markers.Exists(buoy => buoy.ItemTypesInRange.Contains(goods)) == true;
}

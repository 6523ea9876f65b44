namespace WrackleGame;

// An objective that asks for goods: the player has done his part once they are ordered.
public abstract partial class QuestObjectiveBase
{
    /// <summary>No workshop has an order for them, and none that could is still being built.</summary>
    protected static bool AwaitsOrder(ItemProperties? goods) => goods is not null
        && !Community.PlayerCommunity!.ProducersOf(goods).OfType<Producer>().Any(workshop =>
            workshop.Buildable.BuildPhase != BuildPhase.Finished || workshop.GetItemsInProductionCount(goods) > 0
            || workshop.Recipes.Exists(recipe => recipe.AmountToProduce != 0 && recipe.Properties.ReturnProducesItem(goods)));

    protected static bool HasBuoyAt(ItemProperties goods) =>
        Community.PlayerCommunity?.Markers.Exists(buoy => buoy.ItemTypesInRange.Contains(goods)) == true;
}

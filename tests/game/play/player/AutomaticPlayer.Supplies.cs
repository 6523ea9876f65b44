using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// It keeps a few days of drink and food, and the materials of the next buildings; the stores are too small for more.
/// </summary>
sealed partial class AutomaticPlayer
{
    const int PortionsADay = 2;
    const int DaysInStore = 3;
    const int Firewood = 8;
    const int BuildingsAhead = 2;

    static int Portions => Town.Agents.Count * PortionsADay * DaysInStore;

    static int FoodLacking => Math.Max(0, Portions - Town.Inventory.ReturnItemContainingTagCount(Item.Tags.Food));

    static ItemProperties Kind(string id) => Assets.Get<ItemProperties>(id);

    // Not what is on its way: switching a kind off for that would call the swimmers back with empty hands.
    static int Stock(ItemProperties kind) => Town.Inventory.ReturnCount(kind);

    int NeededToBuild(ItemProperties kind) => plan.StillToPlace(Town).Take(BuildingsAhead)
        .SelectMany(building => building.RequiredResources).Where(cost => cost.ItemProperties == kind).Sum(cost => cost.Amount);

    /// <summary>Everything is made without end, and the limits say how much.</summary>
    void GiveOrders()
    {
        KeepMaking("boil_water", Portions);
        foreach (var dish in plan.Menu) KeepMaking(dish, Portions / 2 + 3);
        // One more than is needed, since they come in twos.
        KeepMaking("saw_planks", NeededToBuild(Kind("planks")) + 1);
        KeepMaking("twist_rope", NeededToBuild(Kind("rope")) + 1);
    }

    static void KeepMaking(string recipe, int limit)
    {
        var definition = Assets.Get<ProductionRecipeProperties>(recipe);
        foreach (var workshop in Town.Producers.OfType<Producer>())
        {
            if (!workshop.IsEnabled() || !workshop.TryReturnRecipe(definition, out var offered)) continue;
            GameManager.ResourceManager!.UpdateResourceLimit(definition.ProducedItems[0].ItemProperties, limit);
            if (offered.IsContinuous) continue;
            workshop.SetSelectedRecipe(offered.Index);
            workshop.ToggleSelecteRecipeContinuous();
        }
    }

    Dictionary<ItemProperties, int> WantedFromTheSea()
    {
        int Lacking(string id) => Math.Max(0, NeededToBuild(Kind(id)) - Stock(Kind(id)));
        var wanted = new Dictionary<string, int>
        {
            ["driftwood"] = Firewood + Lacking("planks"),
            ["old_net"] = Lacking("rope") + Lacking("rope") % 2,
            ["mussels"] = FoodLacking,
            ["bottles"] = 0,
            ["planks"] = 0,
            ["rope"] = 0,
        };
        return wanted.ToDictionary(entry => Kind(entry.Key), entry => entry.Value + NeededToBuild(Kind(entry.Key)));
    }

    /// <summary>A buoy at the nearest debris of each kind that is short, set to take those kinds only.</summary>
    void SendSwimmers()
    {
        var lacking = WantedFromTheSea().Where(entry => Stock(entry.Key) < entry.Value).Select(entry => entry.Key).ToList();
        var tool = Assets.Get<MarkerCursorProperties>("swimming_marker");
        foreach (var kind in lacking)
        {
            if (Town.Markers.Exists(buoy => buoy.ItemTypesInRange.Contains(kind))) continue;
            var nearest = GameManager.WorldManager!.WrackleInWorld
                .Where(piece => WorldManager.IsInSwimmingRadius(piece.Position))
                .Where(piece => piece.Inventory.ReturnAllItems().Exists(item => item.Properties == kind && item.IsAvailable()))
                .MinBy(piece => piece.Position.LengthSquared());
            if (nearest.Exists() && tool.TryToPlaceMarker(nearest.Position.Leveled()).Exists()) game.Step();
        }
        foreach (var buoy in Town.Markers)
            foreach (var kind in buoy.ItemFilter.Keys.ToArray())
                if (buoy.ReturnIsItemFilterToggled(kind) != lacking.Contains(kind)) buoy.ToggleItemFilter(kind);
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a player does at a producer's panel.</summary>
public static class Workplaces
{
    /// <summary>A finished one at the heart's right side.</summary>
    public static Producer Producer(this Town town, string building) => town.Beside(building).Get<Producer>()!;

    public static Buildable Beside(this Town town, string building) => town.Place(
        building, at: (town.Heart.Properties.Width + Assets.Get<BuildableProperties>(building).Depth, 0), finished: true);

    public static Producer.Recipe Recipe(this Producer producer, string recipe) =>
        producer.Recipes.Single(offered => offered.Properties.Name == recipe);

    public static Producer.Recipe Select(this Producer producer, string recipe)
    {
        producer.SetSelectedRecipe(producer.Recipe(recipe).Index);
        return producer.SelectedRecipe;
    }

    public static Producer.Recipe Order(this Producer producer, string recipe, int batches)
    {
        var selected = producer.Select(recipe);
        for (var i = 0; i < batches; i++) producer.IncreaseSelectedRecipeAmountToProduce();
        return selected;
    }

    public static Producer.Recipe KeepMaking(this Producer producer, string recipe)
    {
        var selected = producer.Select(recipe);
        if (!selected.IsContinuous) producer.ToggleSelecteRecipeContinuous();
        return selected;
    }

    public static void FillTanks(this Town town)
    {
        var water = Town.Kind("water");
        while (town.Community.Inventory.FitsItem(water)) town.Heart.Inventory.AddItem(new(water));
    }

    public static List<PlaceableAlertProperties> Alerts(this IBuildableExtendable workplace) => workplace.Buildable.Alerts();

    public static List<PlaceableAlertProperties> Alerts(this Buildable building)
    {
        List<Malfunction> malfunctions = [];
        building.PopulateMalfunctions(malfunctions, PlaceableAlertProperties.AlertType.Minor);
        return malfunctions.ConvertAll(malfunction => malfunction.Alert);
    }
}

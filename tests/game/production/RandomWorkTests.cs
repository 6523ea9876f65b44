/*
 * Gives a town a long series of random orders and checks after each that its books are right and
 * its log is empty. A theory row places four workplaces around the heart and seeds both the town
 * and the dice. The test then hands out 300 orders, letting time pass between them, and last of
 * all salvages the workplaces, to show that no goods or projects keep one standing. The helpers
 * below carry out single orders and supply or empty the heart's store.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A player who keeps changing his orders at four workplaces, and in the end takes them all down.</summary>
public class RandomWorkTests
{
    /// <summary>
    /// Directions from the middle of the town, one for each workplace named in a row. Zip stops at
    /// the shorter list, so a fifth name would be left out without a word.
    /// </summary>
    static readonly (float X, float Z)[] Docks = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    [Theory]
    [InlineData("workshop sail_loft tar_kiln forge", 1)]
    [InlineData("salvager machine_shop laboratory salt_boiler", 2)]
    [InlineData("water_press dew_catcher kitchen generator", 3)]
    [InlineData("curing_rack kelp_line school fish_farm", 4)]
    public void Random_orders_leave_right_books_and_nothing_stuck(string workplaces, int seed)
    {
        using var town = Town.Start(drifters: 4, seed: seed);
        GameManager.Instance!.RunSettings.SetProducerBalancing(ProducerBalancing.Calories);
        // The deeper a building, the farther out it is placed: one of depth 2 stands 7 from the
        // middle along x or 6 along z.
        foreach (var (kind, (x, z)) in workplaces.Split(' ').Select(Town.Definition).Zip(Docks))
            town.Place(kind.AssetName, (x * (5 + kind.Depth), z * (4 + kind.Depth)), finished: true);
        var dice = new Dice(seed);
        for (var order = 0; order < 300; order++)
        {
            var given = GiveOrder(town, dice);
            // About one order in three is followed by a pause of up to 9, in which work can get
            // going; the others come a tenth apart and so catch the town in the middle of a
            // change.
            town.Run(dice.Range(0, 3) == 0 ? dice.Range(0f, 9f) : 0.1f);
            var faults = town.FindFaults().Concat(town.TakeLog().Select(entry => $"{entry}")).ToList();
            Assert.True(faults.Count == 0, $"After order {order} ({given}):\n{string.Join('\n', faults)}");
        }

        List<Buildable> Standing() => town.Community.Buildables.FindAll(building => building != town.Heart);
        // Upgrades are called off first, because the rounds below salvage only buildings that are
        // in the finished phase.
        Standing().ForEach(building => building.CancelUpgrade());
        for (var round = 0; round < 150 && Standing().Count > 0; round++)
        {
            // Emptied in every round, so that the heart has room for what the salvaged buildings
            // give back.
            EmptyStore(town);
            foreach (var building in Standing())
                if (building.BuildPhase == BuildPhase.Finished) building.Salvage();
            town.Run(8);
        }
        Assert.Empty(Standing().Select(building => $"{building.Name} in {building.BuildPhase} holds {Goods(building).Count}"));
        // An item that is reserved but belongs to no project would be lost to everyone, so none
        // may be left when all work has ended.
        Assert.DoesNotContain(Goods(town.Heart), item => item is { IsReserved: true, Project: null });
    }

    static string GiveOrder(Town town, Dice dice)
    {
        var building = town.Community.Buildables[dice.Range(0, town.Community.Buildables.Count)];
        // Put into words before the order is given, because the order may change the building's
        // phase or load the whole town anew.
        var was = $"{building.Name} in {building.BuildPhase}";
        var isWorkplace = building != town.Heart && building.BuildPhase == BuildPhase.Finished;
        // Null for farms and for buildings without a producer; the orders meant for workshops then
        // do nothing.
        var workshop = building.Get<Producer>() is { IsFarm: false } producer ? producer : null;
        (string Name, Action Give) order = dice.Range(0, 100) switch
        {
            < 3 => ("save and load", town.SaveAndLoad),
            < 10 => ("empty the store", () => EmptyStore(town)),
            < 14 => ("cancel upgrade", building.CancelUpgrade),
            _ when !isWorkplace => ("use energy", () => town.HeartGrid.RequestStorageEnergy(300)),
            < 50 => ("order", () => Order(town, building, dice)),
            < 58 => ("cancel batch", () => workshop.OrNull()?.CancelRecipe(dice.Range(0, 3))),
            < 62 => ("without end", () => workshop.OrNull()?.ToggleSelecteRecipeContinuous()),
            < 66 => ("one less", () => workshop.OrNull()?.SelectedRecipe.DecreaseAmountToProduce(1)),
            < 69 => ("remove broodfish", () => building.Get<AquaFarm>()?.RemoveBroodFish()),
            < 73 => ("switch off", building.Deactivate),
            < 83 => ("switch on", building.Activate),
            < 88 => ("salvage and call it off", () => BeginSalvage(town, building, dice)),
            < 89 => ("upgrade", () => Upgrade(town, building)),
            _ => ("cable", () => LayOrCutCable(town, building)),
        };
        order.Give();
        return $"{order.Name}, {was}";
    }

    /// <summary>
    /// Brings the goods a recipe needs before it is ordered, so that work can follow. A building
    /// without a producer gets a mixed lot and, if it is a fish farm, a brood fish; a farm only
    /// needs its recipe selected.
    /// </summary>
    static void Order(Town town, Buildable building, Dice dice)
    {
        if (building.Get<Producer>() is not { } producer)
        {
            Bring(town, Town.Items("charcoal 1, herring 1, fish_feed 1, book 1"));
            building.Get<AquaFarm>()?.AddBroodFish();
            return;
        }
        producer.SetSelectedRecipe(dice.Range(0, producer.Recipes.Count));
        Bring(town, producer.SelectedRecipe.Ingredients);
        if (producer.Properties.EnergyItem is { } fuel) Bring(town, [new(fuel, 1)]);
        if (!producer.IsFarm) producer.IncreaseSelectedRecipeAmountToProduce();
    }

    static void BeginSalvage(Town town, Buildable building, Dice dice)
    {
        if (!building.CanBeDeconstructed(out _)) return;
        building.Salvage();
        town.Run(dice.Range(0f, 5f));
        if (dice.Range(0, 4) == 0) town.SaveAndLoad();
        // Goes through the buildings the town has now, not the one passed in, because a load in
        // between leaves that one behind. The copy keeps the loop independent of changes to the
        // list.
        foreach (var other in town.Community.Buildables.ToArray()) other.CancelDeconstruction();
    }

    static void Upgrade(Town town, Buildable building)
    {
        Bring(town, building.Properties.UpgradeResources);
        building.Upgrade();
    }

    /// <summary>
    /// Works as a switch: a cable to the heart is cut if there is one, and otherwise laid, provided
    /// that both ends can take it.
    /// </summary>
    static void LayOrCutCable(Town town, Buildable building)
    {
        if (building.Get<EnergyGridConnector>() is not { } plug) return;
        var socket = town.Heart.Get<EnergyGridConnector>()!;
        if (plug.IsConnected(socket)) EnergyGrid.Disconnect(plug, socket);
        else if (plug.CanConnect() && socket.CanConnect()) EnergyGrid.Connect(plug, socket);
    }

    /// <summary>As much of it as the heart has room for.</summary>
    static void Bring(Town town, IEnumerable<CountedItemProperty> goods)
    {
        // Counts are spread into single items, and each is tried on its own: with room for two, an
        // amount of three adds two and drops the third.
        foreach (var kind in goods.SelectMany(counted => Enumerable.Repeat(counted.ItemProperties, counted.Amount)))
            if (new Item(kind) is var item && town.Heart.Inventory.FitsInInventory(item)) town.Heart.Inventory.AddItem(item);
    }

    /// <summary>
    /// Leaves out the composition partition, so only goods that are stored or in use count and not
    /// what the building itself is made of.
    /// </summary>
    static List<Item> Goods(Buildable building) =>
    [
        .. building.Inventory.SubInventories.Where(partition => partition.Type != SubInventoryType.Composition)
            .SelectMany(partition => building.Inventory.ListItems(partition.Type)),
    ];

    /// <summary>
    /// Reserved items stay, because a project is counting on them. FindAll makes a list of its own,
    /// so taking items out does not disturb the loop.
    /// </summary>
    static void EmptyStore(Town town) =>
        Goods(town.Heart).FindAll(item => !item.IsReserved).ForEach(item => item.TakeFromInventory());
}

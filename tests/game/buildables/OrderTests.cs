/*
 * Orders each kind in Kinds, disturbs the work on it, and checks that it is either built or leaves
 * no trace. Order, Withdraw and Find let one test body serve both a Buildable and a Decoration,
 * which are withdrawn through different calls. Tests wait with RunUntil for the moment to strike,
 * then let the town run on.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What is ordered gets built, or is withdrawn, whatever happens to those who work on it.</summary>
public class OrderTests
{
    const string Stock = "driftwood 12, planks 12, fittings 2, glass 4, potato_seed 2";

    public static readonly TheoryData<string> Kinds = ["crate_stack", "walkway_6", "lamp_post", "potato_plant"];

    [Theory]
    [MemberData(nameof(Kinds))]
    public void What_nobody_may_supply_is_withdrawn_at_once_and_frees_its_goods(string kind)
    {
        using var town = Town.Start(drifters: 1, Stock);
        var order = Order(town, kind);
        // Duties go before the first step, so the only drifter never starts hauling and the whole
        // stock must count as available afterwards.
        DropDuties(town);
        town.Run(1);
        Withdraw(order);
        town.Run(1);
        Assert.False(order.Exists());
        Assert.All(Town.Items(Stock),
            good => Assert.Equal(good.Amount, town.Community.Inventory.ReturnCount(good.ItemProperties)));
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void What_is_withdrawn_waits_for_no_hauler_who_gave_up(string kind)
    {
        using var town = Town.Start(drifters: 1, Stock);
        var order = Order(town, kind);
        town.RunUntil(() => town.Drifters[0].Assignment is { ItemsToHaul.Count: > 0 });
        Withdraw(order);
        // Without duties the drifter can't take the same haul up again once his assignment is
        // stopped.
        DropDuties(town);
        town.Drifters[0].Assignment?.Stop(ProjectFlags.Cancelled);
        town.Run(1);
        Assert.False(order.Exists());
    }

    [Theory]
    [MemberData(nameof(Kinds))]
    public void What_was_lost_on_its_way_is_fetched_again(string kind)
    {
        using var town = Town.Start(drifters: 2, Stock);
        var order = Order(town, kind);
        town.RunUntil(() => town.Drifters.Exists(drifter => drifter.Carried() > 0));
        // The second drifter is left to fetch what the dead one carried.
        town.Drifters.Find(drifter => drifter.Carried() > 0)!.KillAgent();
        town.Run(1);
        town.SaveAndLoad();
        // Loading replaces the objects, so the order is looked up again instead of using the old
        // reference.
        Assert.True(Find(town, kind).IsInConstruction());
        town.RunUntil(() => !Find(town, kind).IsInConstruction(), 200);
        Assert.Empty(Find(town, kind).Inventory.ReturnMissingMaterials(order.Properties.RequiredResources));
    }

    static IConstructible Order(Town town, string kind)
    {
        if (kind == "crate_stack") return town.Place(kind, (7, 0));
        if (kind == "walkway_6") return town.Walkway(town.Heart, (5, 0), (11, 0)).Buildable;
        // The square or field is finished at once, so only the decoration on it is under
        // construction.
        var grid = town.Place(kind == "lamp_post" ? "square" : "field", (8, 0), finished: true).Get<DecorationSlots>()!;
        return grid.AddDecoration(Assets.Get<DecorationProperties>(kind), default, 0, new[] { 0 })!;
    }

    /// <summary>
    /// The pattern matches exactly one building. Otherwise Single demands exactly one decoration.
    /// </summary>
    static IConstructible Find(Town town, string kind) => town.Buildings(kind) is [var building]
        ? building
        : Scenes.FindAll<Decoration>().Single();

    static void Withdraw(IConstructible order)
    {
        Assert.True(order is Decoration { ConstructionHandler: var handler }
            ? handler.CanBeDeconstructed(out _)
            : ((Buildable)order).CanBeDeconstructed(out _));
        if (order is Decoration decoration) decoration.Remove();
        else ((Buildable)order).Salvage();
    }

    static void DropDuties(Town town)
    {
        foreach (var drifter in town.Drifters)
            foreach (var duty in drifter.Assignments) drifter.SetAssignmentPriority(duty, AssignmentPriority.None);
    }
}

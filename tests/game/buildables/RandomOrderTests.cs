/*
 * Plays a thousand seeded random orders against a small town and checks its books after each.
 * GiveOrder rolls an order and carries it out through one of the helpers, which mostly check first
 * whether the game allows it and otherwise do nothing. After a short run the loop collects faults,
 * log entries and any change in the material totals. At the end, waiting salvages are cancelled
 * and all construction must finish with what the town owns.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A player who can't make up his mind. He presses only buttons that the game offers him.</summary>
public class RandomOrderTests
{
    static readonly string[] Materials = ["driftwood", "planks", "rope", "glass"];
    static readonly string[] Kinds = ["shed", "shed", "crate_stack", "yard"];
    /// <summary>
    /// Unit directions from the heart. Place scales them and also uses them to tell which buildings
    /// stand on a side.
    /// </summary>
    static readonly (float X, float Z)[] Docks = [(1, 0), (-1, 0), (0, 1), (0, -1)];

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void A_thousand_random_orders_leave_right_books_and_a_town_that_finishes_its_work(int seed)
    {
        using var town = Town.Start(3, "driftwood 26, planks 22, rope 12, glass 6", TestBuildings.Content, seed);
        // The town and the dice share the seed, so a failing order can be reached again by running
        // the same case.
        var dice = new Dice(seed);
        var totals = CountMaterials(town);
        var phasesSeen = new HashSet<BuildPhase>();
        for (var order = 0; order < 1000; order++)
        {
            var given = GiveOrder(town, dice);
            // One order in four is followed by a longer wait, so orders strike both fresh work and
            // work that has got somewhere.
            town.Run(dice.Range(0, 4) == 0 ? dice.Range(0f, 6f) : 0.1f);
            phasesSeen.UnionWith(town.Community.Buildables.Select(building => building.BuildPhase));
            var faults = town.FindFaults().Concat(town.TakeLog().Select(entry => $"{entry}")).ToList();
            if (CountMaterials(town) != totals) faults.Add($"The town had {totals} and has {CountMaterials(town)}");
            // The message carries the order's number and the building's phase before it, which is
            // what is needed to retrace a failure.
            Assert.True(faults.Count == 0, $"After order {order} ({given}):\n{string.Join('\n', faults)}");
        }

        // Guards against a run in which the helpers refuse nearly everything and the other checks
        // pass idly.
        Assert.True(phasesSeen.Count >= 7, "Too few orders were carried out to prove anything");
        // A salvage in this phase may wait for something that hangs from the building and that
        // nobody has ordered away, so it might never end by itself. The copy keeps the loop valid
        // if cancelling changes the list.
        foreach (var building in town.Community.Buildables.ToArray())
            if (building.BuildPhase == BuildPhase.SalvageShutdown) building.CancelDeconstruction();
        ThrowAwayScrap(town);
        town.Game.RunUntil(() => !Unfinished(town).Any(), 1500, Town.FrameTime);
        Assert.Empty(Unfinished(town));
    }

    static IEnumerable<string> Unfinished(Town town) => town.Community.Buildables
        .Where(building => building.IsInConstruction())
        .Select(building => $"{building.Name} {building.BuildPhase} {building.Health}")
        .Concat(Scenes.FindAll<Decoration>().Where(decoration => decoration.IsInConstruction())
            .Select(decoration => $"{decoration.Name} {decoration.ConstructionHandler.BuildPhase}"));

    // Pontoons cost nothing and give nothing back.
    static string CountMaterials(Town town) => string.Join(", ", Materials.Select(kind =>
        $"{kind} {town.Total(kind) - (kind == "driftwood" ? town.Community.WalkwayPontons.Count : 0)}"));

    static string GiveOrder(Town town, Dice dice)
    {
        var buildings = town.Community.Buildables;
        // The upper bound is exclusive, so the index stays within the list, which must not be
        // empty.
        var building = buildings[dice.Range(0, buildings.Count)];
        // Read before the order is given, because the order may change the phase or destroy the
        // building.
        var was = $"{building.Name} in {building.BuildPhase}";
        // The first matching arm wins, so each limit is the end of a range: 25 to 36 means
        // salvage, twelve rolls in a hundred. Upgrade and CancelUpgrade are passed on without a
        // check here, so they have to cope with a building in whatever phase it is.
        var roll = dice.Range(0, 100);
        (string Name, Action Give) order = roll switch
        {
            < 2 => ("save and load", town.SaveAndLoad),
            < 10 => ("goods", () => BringGoods(town)),
            < 25 => ("place", () => Place(town, dice)),
            < 37 => ("salvage", () => Salvage(building)),
            < 55 => ("cancel salvage", () => CancelSalvage(building)),
            < 70 => ("upgrade", building.Upgrade),
            < 78 => ("cancel upgrade", building.CancelUpgrade),
            < 86 => ("switch", () => Switch(building)),
            < 90 => ("workers", () => building.AssignmentLimit = dice.Range(1, 4)),
            < 93 => ("module", () => FitModule(building)),
            _ => ("decorate", () => Decorate(town, dice)),
        };
        // Only here does the chosen action run, along with the dice rolls inside it.
        order.Give();
        return $"{order.Name}, {was}";
    }

    /// <summary>On one of the heart's four sides: a building, a walkway, or a store at the walkway's end.</summary>
    static void Place(Town town, Dice dice)
    {
        // Out measures from the heart's edge, 5 from the centre along X and 4 along Z. For the
        // side (1, 0) a shed of depth 2 lands at (7, 0), and for (0, -1) at (0, -6).
        var (x, z) = Docks[dice.Range(0, Docks.Length)];
        (float, float) Out(float metres) => (x * (5 + metres), z * (4 + metres));
        // The sum projects a position onto the side's direction. A building at (7, 0) gives 7 for
        // the side (1, 0) and 0 for (0, 1), so it counts for the first only; the heart in the
        // middle counts for none.
        var there = town.Community.Buildables.FindAll(
            other => other.Transform.Position.X * x + other.Transform.Position.Z * z > 1);
        var kind = Town.Definition(Kinds[dice.Range(0, Kinds.Length)]);
        if (!kind.ReturnCanBePlaced(town.Community)) return;
        // An empty side gets a building in two cases out of three, otherwise a footbridge. Two
        // things on a side, one of them a pontoon, are a walkway and its end, where one building
        // more may be hooked on. With a third there the side is full.
        if (there.Count == 0 && dice.Range(0, 3) > 0) town.Place(kind.AssetName, Out(kind.Depth));
        else if (there.Count == 0 && town.Stock("driftwood") >= 2) town.Walkway(town.Heart, Out(0), Out(6), kind: "footbridge");
        else if (there.Count == 2 && there.Find(other => other.Get<WalkwayPonton>().Exists()).OrNull() is { } end &&
            end.Get<Hookable>()!.CanHookConstruction()) town.Place(kind.AssetName, Out(8 + kind.Depth));
    }

    /// <summary>Scrap turns up in the stores, so that they must be emptied first, and vanishes once it is in the heart.</summary>
    static void BringGoods(Town town)
    {
        var scrap = Town.Kind("scrap");
        foreach (var store in town.Community.Storages.ToArray())
        {
            if (store.Buildable == town.Heart) ThrowAwayScrap(town);
            else if (store.IsEnabled() && store.CanBeSalvaged()) store.Inventory.AddItem(new Item(scrap));
        }
    }

    static void ThrowAwayScrap(Town town)
    {
        // RemoveItem takes one item at a time and returns null when none is left, which ends the
        // loop.
        while (town.Heart.Inventory.RemoveItem(Town.Kind("scrap"), SubInventoryType.Storage) is not null) { }
    }

    static void Salvage(Buildable building)
    {
        if (building.Properties.ShowDurabilityElements && building.CanBeDeconstructed(out _)) building.Salvage();
    }

    static void CancelSalvage(Buildable building)
    {
        // CanBeDeconstructed also holds while a salvage is under way, when the same button cancels
        // it.
        if (building.CanBeDeconstructed(out _)) building.CancelDeconstruction();
    }

    static void Switch(Buildable building)
    {
        if (!building.Properties.ShowActivationElement || building.IsInConstruction()) return;
        if (building.IsActive) building.Deactivate();
        else building.Activate();
    }

    static void FitModule(Buildable building)
    {
        var floats = Assets.Get<ModuleProperties>("glass_floats");
        // The module must be listed for this building and be possible now, which also leaves out
        // buildings under construction.
        if (!building.IsInConstruction() && building.Properties.Modules.Contains(floats) && floats.CanBeDone(building))
            building.Get<ModuleManager>()!.PlaceModule(floats);
    }

    static void Decorate(Town town, Dice dice)
    {
        var rail = Assets.Get<DecorationProperties>("rope_rail");
        if (Scenes.FindAll<DecorationSlots>().FirstOrDefault(grid => grid.ReturnCanPlaceDecoration(rail))
            .OrNull() is not { } deck) return;
        // With exactly one decoration on the deck, the order concerns its removal. With none or
        // several, another rail is tried on one of the slots 0 to 8.
        if (deck.Decorations is not [var standing])
        {
            if (rail.ReturnCanBePlaced(town.Community)) deck.AddDecoration(rail, default, 0, new[] { dice.Range(0, 9) });
        }
        else if (!standing.ConstructionHandler.CanBeDeconstructed(out _)) return;
        else if (dice.Range(0, 3) == 0) deck.CancelDecorationRemoval(standing);
        else standing.Remove();
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Whoever reads why something stands still reads the true cause, whatever else goes on in the town.</summary>
public sealed class ReasonTests
{
    /// <summary>Seconds in which the town may notice that things have changed.</summary>
    const float Patience = 2;

    readonly Dictionary<string, float> _falseSince = [];
    readonly HashSet<string> _seen = [], _faults = [];

    static Community Town => Community.PlayerCommunity!;

    [Fact]
    public void In_a_large_town_no_work_is_held_up_by_what_is_there()
    {
        using var voyage = new Voyage(new(From: LateSaveTests.Save));
        Frame.Join(Stage.End, Compare);
        for (var turns = 0; turns < 60; turns++) voyage.Player.TakeTurn();
        Assert.Empty(_faults);
        Assert.Superset(new HashSet<string> { "ingredients_awaited", "job_boat_promised" }, _seen);
    }

    void Compare()
    {
        foreach (var recipe in Town.Producers.OfType<Producer>().SelectMany(producer => producer.Recipes))
            foreach (var reason in recipe.Malfunctions)
                Note(reason, recipe.ShortName, reason.Name is "ingredients_missing" or "ingredients_lacked"
                    && recipe.Ingredients.All(part => ReturnShownCount(part.ItemProperties) >= part.Amount));
        foreach (var kind in Town.Inventory.StockedKinds.ToArray())
        {
            var (promised, onTheWay) = ResourceManager.CountClaims(kind);
            var explained = ResourceManager.CountAvailableItems(kind) + promised + onTheWay;
            Note($"{kind.Name}: the strip of stores shows what no card explains", ReturnShownCount(kind) != explained);
        }
        List<PlaceableAlertProperties> reasons = [];
        foreach (var work in Town.Projects)
        {
            reasons.Clear();
            work.PopulateMalfunctions(reasons);
            foreach (var reason in reasons)
                Note(reason, work.Properties.Name, reason.Name == "job_no_boat" && HasBoatAtHome(work));
        }
    }

    static bool HasBoatAtHome(Project work) => Town.ReturnAllBoats(returnOnlyFinished: true).Exists(boat =>
        work.TakesBoat(boat.Type) && boat.CurrentMooringPoint.OrNull() is { IsInTown: true });

    void Note(PlaceableAlertProperties reason, string place, bool isFalse)
    {
        _seen.Add(reason.Name);
        Note($"{place}: {reason.Name}", isFalse);
    }

    void Note(string line, bool isFalse)
    {
        if (!isFalse) _falseSince.Remove(line);
        else if (_falseSince.TryAdd(line, Clock.Now)) { }
        else if (Clock.Now - _falseSince[line] > Patience) _faults.Add(line);
    }

    /// <summary>As the strip of stores at the top does.</summary>
    static int ReturnShownCount(ItemProperties kind) =>
        Town.Inventory.ReturnStorageCount(SubInventoryType.Storage, SubInventoryType.Liquid)
            .TryReturnCountedItem(kind, out var counted) ? counted.ReturnCount(InventoryAuditor.CountType.All) : 0;
}

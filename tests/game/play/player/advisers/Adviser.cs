using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// Looks after one side of the town. An adviser remembers next to nothing: it looks at the town afresh in every turn, so it goes
/// on as before when the game was loaded in between.
/// </summary>
abstract class Adviser
{
    protected static Community Town => Community.PlayerCommunity!;

    protected static Buildable Heart => Construction.Townheart!.Buildable;

    protected static World World => GameManager.WorldManager!.World!;

    protected static UIManager UI => GameManager.UIManager!;

    protected static int People => Town.Agents.Count;

    protected static ItemProperties Kind(string id) => Assets.Get<ItemProperties>(id);

    protected static BuildableProperties Building(string id) => Assets.Get<BuildableProperties>(id);

    /// <summary>Free to use now.</summary>
    protected static int Stock(ItemProperties kind) => Town.Inventory.ReturnCount(kind);

    protected static int Stock(string id) => Stock(Kind(id));

    protected static bool Has(string building) => Town.ReturnBuildableCount(Building(building), onlyFinished: true) > 0;

    protected static bool HasBoat(BoatType type) => Town.ReturnBoatCount(type) > 0;

    /// <summary>Those of the finished buildings.</summary>
    protected static IEnumerable<T> All<T>() where T : class =>
        Town.Buildables.Where(building => building.Stands()).Select(building => building.ReturnExtendable<T>()).OfType<T>();
}

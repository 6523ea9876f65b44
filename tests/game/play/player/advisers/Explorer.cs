using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Works the landmarks within reach through their panel: rescues, lookouts, and the goods that the town wants.</summary>
sealed class Explorer(Headless game) : Adviser
{
    const float MustValue = 1000, CanWaitValue = 60;
    const float FirstLookoutValue = 150, LookoutValue = 25, BearingValue = 40, GullValue = 80;
    const int WorthATrip = 4;

    // The story sends them at a pace that a town can feed; the classic world has a raft every few hundred metres.
    static bool IsReadyForMore => AutomaticPlayer.Has(Habit.TakesEverybody) || (!AutomaticPlayer.Has(Habit.TakesNobody)
        && (WorldManager.GameMode != GameMode.Classic || People < 3 + AutomaticPlayer.Day * 0.42f));

    /// <summary>A quest's needle leads there, and the voyage doesn't go on without it.</summary>
    static bool IsAskedFor(LandmarkBehaviour place) =>
        World.AllLandmarks.FirstOrDefault(spawner => spawner.LandmarkBehaviour == place) is { } wanted
        && WorldMapManager.WorldMap!.Compass.Targets
            .Any(needle => needle.Quest is { Properties.QuestType: QuestType.Main } && needle.IsBearingTo(wanted));

    static bool CanInvite(LandmarkBehaviour place) => IsReadyForMore || IsAskedFor(place);

    /// <summary>Somebody is still being fetched, or something that the town won't find again soon.</summary>
    public static bool IsBusy(ShoppingList list) => InReach().SelectMany(place => place.Actions).Any(action => action switch
    {
        LandmarkActionSalvage salvage => salvage.Categories.Exists(category => category is { IsToggled: true, IsCompleted: false }
            && category.Kinds.Any(kind => ShoppingList.IsTreasure(kind) && list.WorthFetching(kind) > Stock(kind))),
        _ => action.State == ILandmarkActionStates.Active,
    });

    public static bool MustBeVisited(LandmarkSpawner place) =>
        (IsSomebodyWaiting(place) && !IsGullRock(place)) || HoldsStarCore(place) || place == Postmaster.LessonsPlace;

    /// <summary>What a visit is worth, in the same measure as an item from the sea that the town lacks.</summary>
    public static float ValueOf(LandmarkSpawner place, ShoppingList list)
    {
        if (place.LandmarkBehaviour is not ActionsBehaviour behaviour) return 0;
        if (MustBeVisited(place)) return Steward.IsLarderBare ? CanWaitValue : MustValue;
        var lookoutValue = World.GetScoutedRegionsCount() == 0 ? FirstLookoutValue : LookoutValue;
        var value = behaviour.ReturnHasAction<LandmarkActionRevealMap>() ? lookoutValue : 0;
        if (IsSomebodyWaiting(place)) value += GullValue;
        if (place.BearingFeatures.HasFlag(BearingFeatures.Compass)) value += BearingValue;
        if (!behaviour.TryReturnAction<LandmarkActionSalvage>(out var salvage, includeCompleted: false)) return value;
        // Of one that it hasn't been near, it knows what such a place usually holds.
        var goods = new InventoryAuditor();
        if (salvage.Categories.Count == 0) place.CountItems(goods);
        foreach (var category in salvage.Categories.Where(CanTake)) category.CountItems(goods);
        return value + goods.CountedItems.Sum(found => Math.Min(found.UnreservedCount, list.WorthFetching(found.ItemProperties))
            * (ShoppingList.IsTreasure(found.ItemProperties) ? 5 : 1) + list.Relief(found.ItemProperties, found.UnreservedCount));
    }

    public void SendOut(ShoppingList list)
    {
        foreach (var place in InReach())
            foreach (var action in place.Actions.ToArray())
                switch (action)
                {
                    case LandmarkActionRescue { State: ILandmarkActionStates.Inactive } rescue
                        when CanInvite(place):
                        if (rescue.Rescueables.Find(one => !one.IsCompleted && CanPay(one)) is { } castaway)
                            Tick(place, castaway);
                        break;
                    case LandmarkActionRevealMap { State: ILandmarkActionStates.Inactive } lookout:
                        Tick(place, lookout);
                        break;
                    case LandmarkActionSalvage salvage:
                        foreach (var category in salvage.Categories.FindAll(CanTake))
                            if (!category.IsCompleted && category.IsToggled != IsWanted(category, list)) Tick(place, category);
                        break;
                }
    }

    public void CallBack()
    {
        foreach (var place in InReach())
            foreach (var category in place.Actions.OfType<LandmarkActionSalvage>().SelectMany(salvage => salvage.Categories))
                if (category is { IsToggled: true, IsCompleted: false }) Tick(place, category);
    }

    static bool IsSomebodyWaiting(LandmarkSpawner place) =>
        place.LandmarkBehaviour is ActionsBehaviour behaviour && behaviour.ReturnHasAction<LandmarkActionRescue>()
        && CanInvite(behaviour) && (!IsGullRock(place) || Town.BirdHouses.Count > 0);

    static bool HoldsStarCore(LandmarkSpawner place) => place.LandmarkBehaviour is ActionsBehaviour behaviour
        && behaviour.Actions.OfType<LandmarkActionSalvage>().SelectMany(salvage => salvage.Categories)
            .Any(category => category.Kinds.Contains(Kind("star_core")) && Left(category, Kind("star_core")) > 0);

    static bool IsGullRock(LandmarkSpawner place) => place.ScoutingId.HasFlag(WorldMapScoutingId.Seagull);

    static List<ActionsBehaviour> InReach() =>
    [
        .. World.AllLandmarks.Select(place => place.LandmarkBehaviour).OfType<ActionsBehaviour>()
            .Where(place => place.IsInSwimmingRadius() || place.IsReachableByBoat()),
    ];

    static bool CanTake(LandmarkActionSalvage.Category category) => category.IsWithinMeans && CanPay(category);

    static bool CanPay(ILandmarkActionToggleable line) =>
        line.Unlocked || !line.TryReturnRequiredItemAndCost(out var kind, out var cost) || Stock(kind) >= cost;

    // Once begun, it goes on until the town has enough; it isn't begun for a single item that floats everywhere.
    static bool IsWanted(LandmarkActionSalvage.Category category, ShoppingList list) =>
        category.Kinds.Any(kind => Math.Min(Left(category, kind), list.WorthFetching(kind))
            >= (category.IsToggled || ShoppingList.IsTreasure(kind) || list.Lacking(kind) > 0 ? 1 : WorthATrip));

    static int Left(LandmarkActionSalvage.Category category, ItemProperties kind) =>
        category.ReturnCountedItems().Find(left => left.ItemProperties == kind)?.ReturnCount(InventoryAuditor.CountType.All) ?? 0;

    void Tick(ActionsBehaviour place, IToggleable line)
    {
        Selector.Select(place.Landmark!.SceneObject, ObjectType.Landmark, playSelectionSound: false);
        game.Step();
        game.Step();
        // Whoever has something to say first opens no panel: the answer to that is the order.
        var toggles = Scenes.FindFirst<LandmarkPanel>().OrNull()?.GetAllInChildren<LandmarkActionToggle>() ?? [];
        toggles.Find(toggle => toggle.Toggleable == line).OrNull()?.OnSubmit(new());
        Selector.DeselectAll();
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Works off the plan, and puts before it what the town can't do without: beds, room in the stores, pull.</summary>
sealed class Builder(Plan plan, ToolHands hands) : Adviser
{
    const int StepsAhead = 3;
    const int FullCrew = 3;
    const float FullStores = 0.85f;

    /// <summary>For the walkways that come with a building. A town without it can't even reach out for another sail.</summary>
    const float SpareWeight = 30;

    /// <summary>
    /// When it has ordered nothing for so long, it stops saving up and builds whatever it can pay for. Only debris that is
    /// rare it still saves: that comes by sailing, whatever else goes up meanwhile.
    /// </summary>
    const int DaysOfPatience = 2;

    readonly Surveyor _surveyor = new(hands);
    int _orderedOnDay = AutomaticPlayer.Day;

    /// <summary>What it is gathering materials for.</summary>
    public List<Plan.Step> Next { get; private set; } = [];

    static int MostSites => 2 + People / 8;

    public void WriteDown(ShoppingList list)
    {
        var steps = plan.StillToDo(Town);
        var stage = plan.CurrentStage;
        var due = steps.FindAll(step => step.Stage <= stage && step.IsUnlocked && HasPlace(step));
        foreach (var cost in due.Where(step => step.What is BuildableProperties).SelectMany(Cost)) list.Await(cost);
        var possible = due.FindAll(step => Cost(step).All(list.CanGet));
        Next = [.. Urgent(possible).Where(step => step.IsUnlocked).Concat(possible).DistinctBy(step => (step.What, step.Module))
            .Take(StepsAhead + People / 10)];
        foreach (var cost in Next.SelectMany(Cost)) list.Add(cost.ItemProperties, cost.Amount);
        foreach (var cost in Next.Take(1).SelectMany(Cost)) list.AwaitDebris(cost);
        if (Has("treadwheel")) list.Add("planks", 1);
        foreach (var cost in steps.Where(step => step.Stage <= stage + 1).SelectMany(Cost))
            list.LookAhead(cost.ItemProperties, cost.Amount);
    }

    /// <summary>A later step may go first, but not with the materials of an earlier one.</summary>
    public void Build()
    {
        // Nothing is left to build beside the dome, and everybody waits for it.
        foreach (var dome in Town.Buildables.Where(site => site.Properties == Building("ozone_shield") && !site.Stands()))
            dome.AssignmentLimit = FullCrew;
        if (Town.Buildables.Count(building => !building.Stands()) >= MostSites) return;
        var spokenFor = new Dictionary<ItemProperties, int>();
        foreach (var step in Next)
        {
            var costs = Cost(step);
            if (AutomaticPlayer.Day - _orderedOnDay >= DaysOfPatience)
                foreach (var kind in spokenFor.Keys.ToList())
                    if (!ShoppingList.IsRareDebris(kind)) spokenFor.Remove(kind);
            foreach (var cost in costs)
                spokenFor[cost.ItemProperties] = spokenFor.GetValueOrDefault(cost.ItemProperties) + cost.Amount;
            if (costs.Any(cost => Stock(cost.ItemProperties) < spokenFor[cost.ItemProperties]) || !TryOrder(step)) continue;
            _orderedOnDay = AutomaticPlayer.Day;
            return;
        }
    }

    static IEnumerable<Plan.Step> Urgent(List<Plan.Step> possible)
    {
        var nextWeight = possible.Take(StepsAhead).Select(step => step.What.Weight).DefaultIfEmpty().Max();
        var isPullComing = Town.Buildables.Exists(tugger => tugger.Get<Engine>().OrNull()?.IsEnabled() == false);
        if (Engine.TownAvailableTugCapacity < nextWeight + SpareWeight && !isPullComing && Has("sail_loft"))
            yield return new(Building(Has("tug_boat") ? "tug_boat" : "Sails"));
        if (!Has("workshop")) yield break;
        if (IsNoneGoingUp<Storage>() && IsFull(Item.Tags.Construction))
            yield return new(Building(Building("general_store").IsUnlocked() ? "general_store" : "crate_stack"));
        if (IsNoneGoingUp<House>() && Town.ReturnMaximumAgentCapacity() < People) yield return new(Building("shelter"));
        if (IsNoneGoingUp<Producer>() && People > 12 * (Count("salt_boiler") + Count("water_press")))
            yield return new(Building("salt_boiler"));

        static int Count(string id) => Town.ReturnBuildableCount(Building(id), onlyFinished: false);
    }

    static bool IsNoneGoingUp<T>() where T : class =>
        !Town.Buildables.Exists(site => !site.Stands() && site.ReturnExtendable<T>() is not null);

    static bool IsFull(Item.Tags tags) =>
        Town.Inventory.ReturnCount(tags, includeReserved: true) > FullStores * Town.Inventory.ReturnCapacity(tags);

    static bool HasPlace(Plan.Step step) => step switch
    {
        { Module: not null } => HostOf(step).Exists(),
        { What: DecorationProperties decoration } => GridFor(decoration).Exists(),
        _ => !step.What.RequiresMooringPoint || Town.IsThereAMooringPointFree(),
    };

    /// <summary>The building that gets the module, or is upgraded.</summary>
    static Buildable? HostOf(Plan.Step step) => Town.Buildables.Find(building => building.Stands() && (step.Module is { } module
        ? building.Properties == step.What && !building.HasModule(module)
        : building.Properties.Upgrade == step.What));

    static DecorationSlots? GridFor(DecorationProperties decoration) => Town.DecorationSlots.Find(grid =>
        grid.Buildable.Stands() && grid.AcceptsDecorationType(decoration.DecorationType)
        && grid.TryPopulateClosestSlotIndices([], grid.Transform.Position, out _, decoration, DecorationProperties.Turns.Full));

    static CountedItemProperty[] Cost(Plan.Step step) => (HostOf(step), step.Module) switch
    {
        ({ } host, { } module) => module.GetCost(host),
        (null, { } module) => [.. module.BaseCost],
        ({ } host, null) => host.Properties.UpgradeResources,
        _ => step.What.RequiredResources,
    };

    bool TryOrder(Plan.Step step)
    {
        if (HostOf(step) is { } host)
        {
            if (step.Module is { } module) return host.ReturnExtendable<ModuleManager>()!.PlaceModule(module);
            host.Upgrade();
            return true;
        }
        var isPull = step.What is BuildableProperties { Prefab: var prefab } && prefab.Get<Engine>().Exists();
        if (!isPull && Engine.TownAvailableTugCapacity < step.What.Weight + SpareWeight) return false;
        if (!step.What.ReturnCanBePlaced(Town)) return false;
        if (step.What is DecorationProperties decoration) return hands.TryDecorate(decoration, GridFor(decoration)!);
        if (!step.What.RequiresMooringPoint) return _surveyor.TryPlace((BuildableProperties)step.What);
        if (Town.ReturnAllMooringPoints(onlyAvailable: true) is not [var berth, ..]) return false;
        hands.Put(step.What, berth.MooringTransform);
        return berth.LinkedBoat.Exists();
    }
}

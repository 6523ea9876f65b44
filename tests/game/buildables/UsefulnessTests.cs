/*
 * Places buildings and modules one after another in a running town and demands that each is good
 * for something. Measure takes a snapshot of all Gains before and after, and one higher number is
 * enough. What raises none may still be named in a quest, give a drifter work or, if a module,
 * wash the drifters. Medicines are tried on a patient instead. All useless things are gathered
 * first, so one failure names them all.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a player gets for what he builds and makes, as the rules themselves reckon it.</summary>
public sealed class UsefulnessTests
{
    /// <summary>What a town can have more of. What adds to none of these must be worked at, or be wanted by the story.</summary>
    static readonly (string What, Func<Town, float> Measure)[] Gains =
    [
        ("beds", town => town.Community.ReturnHouseList().Sum(house => house.InhabitantCount)),
        ("room in the stores", town => town.Community.Inventory.ReturnCapacity(Item.Tags.Resource)),
        ("room in the tanks", town => town.Community.Inventory.ReturnCapacity(Item.Tags.Liquid)),
        ("goods to make", town => town.Community.Producers.SelectMany(producer => producer.ProducedItems).Distinct().Count()),
        ("speed of work", town => Workshops(town).Sum(MeasureSpeed)),
        ("work for the same energy", town => Workshops(town).Sum(shop => 1 / (1 + shop.ReturnEnergyCost()))),
        ("energy in store", town => town.HeartGrid.ReturnStorageCapacity()),
        ("energy", town => town.HeartGrid.ReturnEnergyProductionExcludingProducer(town.Heart.Get<EnergyManualProducer>()!)),
        ("pull", _ => Engine.ReturnTownTugCapacity()),
        ("weight to spare", _ => Engine.TownAvailableTugCapacity),
        ("way for the same energy", town => 1 / town.Community.Engine!.ReturnEelsPerUnit()),
        ("speed", town => town.Community.Engine!.ReturnMovementSpeed()),
        ("beauty", town => town.Community.BeautyScore),
        ("places for plants and ornaments", town => town.Community.DecorationSlots.Sum(slots => slots.Slots.Length)),
        ("homes for gulls", town => town.Community.BirdHouses.Sum(cote => cote.BirdCapacity)),
        ("berths", town => town.Community.ReturnEnabledMooringPointCount()),
        ("boats", town => town.Community.ReturnAllBoats(returnOnlyFinished: true).Count),
        ("sight", _ => WatchTower.AnyEnabled ? 1 : 0),
        ("orders to give", _ => Assets.All<DisplayPanelAction>().Count(order => order.IsInteractable)),
    ];

    static IEnumerable<Producer> Workshops(Town town) => town.Community.Producers.OfType<Producer>();

    [Fact]
    public void Every_building_module_and_medicine_changes_something_for_the_better()
    {
        using var town = Town.Start(drifters: 3, "salve 3, book 3, charcoal 10, herring 10", researched: false, needs: true);
        List<string> useless = [];
        foreach (var medicine in ItemSettings.Current.ItemProperties.Where(kind => kind.HasAnyTag(Item.Tags.Medicine)))
            if (!Cures(medicine, town.Drifters[0])) useless.Add($"{medicine}");
        // Hearts and mere links are left out, since a link is of use only through what it
        // connects.
        foreach (var kind in BuildableSettings.Current.Buildables.Where(kind => !IsHeart(kind) && !IsOnlyALink(kind)))
        {
            var before = Measure(town);
            var building = town.Place(kind.AssetName, at: (0, 5 + kind.Depth), finished: true);
            // Without a cable, a building that makes, stores or uses energy could change nothing
            // in the heart's grid.
            if (building.TryGet<EnergyGridConnector>(out _)) Town.Cable(town.Heart, building);
            // Some effects may need a new day to show, so the second snapshot waits for the
            // morning and a little longer.
            town.SkipToNextMorning();
            town.Run(3);
            // The order matters: GivesWork infects a drifter and empties the battery, so it runs
            // only if the cheaper questions have failed.
            if (!HasGained(town, before) && !IsWantedByTheStory(kind) && !GivesWork(town, building)) useless.Add($"{kind}");
            foreach (var module in kind.Modules)
            {
                // Measured afresh, so the module isn't credited with the building's gain. Modules
                // tried earlier stay active and belong to the starting point.
                before = Measure(town);
                building.Get<ModuleManager>()!.ActivateModule(module);
                town.Run(0.2f);
                if (!HasGained(town, before) && !IsWantedByTheStory(module) && !Washes(town)) useless.Add($"{module} on {kind}");
            }
            // Clears the place and takes the building's gains away before the next kind is
            // measured.
            building.Remove();
            town.Run(1);
        }
        Assert.True(useless.Count == 0, $"Cures nothing, or adds to none of the {nameof(Gains)}: {string.Join(", ", useless)}");
    }

    static bool IsHeart(BuildableProperties kind) => kind.Prefab.Get<TownheartStorage>().Exists();

    static bool IsOnlyALink(BuildableProperties kind) =>
        kind is WalkwaySegmentProperties || kind.Prefab.Get<EnergyGridPole>().Exists();

    /// <summary>
    /// Searches all records inside all quests. A goal of another type turns into null in the cast
    /// and so matches nothing.
    /// </summary>
    static bool IsWantedByTheStory(Asset thing) => Assets.All<QuestProperties>().SelectMany(AuthoredRecords.Within)
        .Any(goal => thing == (goal as BuildObjective)?.Buildable || thing == (goal as ActivateModuleObjective)?.Module);

    static bool Cures(ItemProperties medicine, Agent patient)
    {
        // A medicine that no disease names as its medication cures nothing. Otherwise the patient
        // catches that disease, takes one dose and must be free of it.
        if (Assets.All<Disease>().FirstOrDefault(disease => disease.Medication == medicine) is not { } disease) return false;
        var pollution = SicknessTests.Infect(patient, ((Asset)disease).Name);
        pollution.ConsumeItem(new(medicine));
        return pollution.CurrentDisease is null;
    }

    /// <summary>When somebody is ill, the battery is empty and there are fish to breed, a drifter goes there.</summary>
    static bool GivesWork(Town town, Buildable building)
    {
        SicknessTests.Infect(town.Drifters[0]);
        town.Heart.Get<EnergyStorage>()!.SetEnergyAmount(0);
        // Only a building with an AquaFarm gets fish, and the others skip the call.
        building.Get<AquaFarm>().OrNull()?.AddBroodFish();
        // Running out of time gives false here and doesn't fail the test, because the caller wants
        // an answer.
        return town.Game.RunUntil(() => town.Drifters.Exists(drifter => IsBusyAt(building, drifter)), 30, Town.FrameTime);
    }

    /// <summary>
    /// A project's target may be a part of the building, so the search goes up to the Buildable
    /// above it. An idle drifter gives null, which is no match.
    /// </summary>
    static bool IsBusyAt(Buildable building, Agent drifter) =>
        drifter.Assignment?.Project.Target.OrNull()?.GetInParents<Buildable>() == building;

    /// <summary>A night there takes off dirt.</summary>
    static bool Washes(Town town)
    {
        // All start at 5 and must end below 4, so a night has to take off more than 1 from each of
        // them.
        foreach (var drifter in town.Drifters) drifter.Vitals.Pollution.Set(5);
        town.SkipToNight();
        town.RunUntil(() => town.Drifters.TrueForAll(drifter => drifter.IsSleeping), 60);
        town.SkipToNextMorning();
        town.Run(15);
        return town.Drifters.TrueForAll(drifter => drifter.Vitals.Pollution.Level < 4);
    }

    /// <summary>
    /// The numbers keep the order of Gains, which HasGained needs to pair them. Where less is
    /// better, Gains holds a reciprocal: an energy cost of 1 counts as 0.5 and a cost of 0 as 1, so
    /// a rise is an improvement throughout.
    /// </summary>
    static float[] Measure(Town town) => Array.ConvertAll(Gains, gain => gain.Measure(town));

    /// <summary>
    /// One rise is enough, even if other numbers fall: a house that adds beds but weighs the town
    /// down still counts as useful.
    /// </summary>
    static bool HasGained(Town town, float[] before) => Measure(town).Zip(before).Any(pair => pair.First > pair.Second);

    static float MeasureSpeed(Producer shop)
    {
        // Uses the shop's first recipe, so it must have one. Each measurement takes its own batch,
        // and the progress after a single Produce call is the speed.
        var batch = QueuedRecipe.Get(shop.Recipes[0]);
        shop.Produce(batch, 1);
        return batch.Progress;
    }
}

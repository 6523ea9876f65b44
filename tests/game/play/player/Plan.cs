using System.Globalization;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The way in which the automatic player goes through the game.</summary>
sealed class Plan
{
    /// <summary>One thing to build or plant, or a module for such a building.</summary>
    /// <param name="What">Its kind.</param>
    /// <param name="Module">None for the building itself.</param>
    /// <param name="Stage">The index of its stage.</param>
    public sealed record Step(PlaceableProperties What, ModuleProperties? Module = null, int Stage = 0)
    {
        public bool IsUnlocked => Module?.IsUnlocked() ?? What.IsUnlocked();

        public override string ToString() => Module is null ? What.AssetName : $"{What.AssetName}+{((Asset)Module).Name}";
    }

    /// <param name="Frontier">How far east of its start the town wants to be when the stage is done.</param>
    /// <param name="Learns">Nodes of the tech tree, in order.</param>
    /// <param name="Builds">In order. "a 2" is two of them, "a+m" fits a module; what can be had by an upgrade is.</param>
    sealed record Stage(int Frontier, string Learns, string Builds);

    static readonly Stage[] Stages =
    [
        // Adrift: something to drink and eat, and a roof.
        new(1800, "angling, dew_nets",
            "salt_boiler, kitchen, workshop, shelter, research_station, fishing_hut, shelter, crate_stack, dew_catcher"),
        // Under way: a boat, and better ways to move than the capstan.
        new(7500, "moorings, leg_power, stores, tar_burning, sailcloth, lookout, curing",
            "mooring_point, SalvagingBoat, treadwheel, general_store, dew_catcher, tar_kiln, shelter, sail_loft, Sails, "
            + "watchtower, water_tank, curing_rack"),
        // The orchards: iron, glass, gardens and real houses.
        new(16000, "smithing, gardening, joinery, winches, town_pride, glass_blowing, gull_keeping",
            "forge, field, potato_plant 6, house 3, tar_kiln, mooring_point, fishing_boat, mooring_point, SalvagingBoat, "
            + "treadwheel, herb_shed, dew_catcher 2, Sails, square, salvager, bird_house, kelp_line, general_store, "
            + "heart+glass_floats, house+glass_floats 3, flower_tub 2, lamp_post 2, rope_rail 4"),
        // The city: machines, wind power and the radio.
        new(24000, "dynamos, towing, wind_power, wireless, schooling, nursing, town_planning",
            "machine_shop, radio_station, mooring_point, SalvagingBoat, tug_boat, wind_turbine, battery_bank, house, "
            + "wind_turbine, field, tomato_plant 4, herb_bed 2, sick_bay, house+wash_tub 4, kitchen, school, water_tank, "
            + "drawing_office"),
        // The rust coast: staying well in foul water, and the rocket.
        new(32000, "water_pressing, chemistry, rocketry, fish_breeding, doctoring",
            "mooring_point, fishing_boat, house, generator, battery_bank, water_press, laboratory, tar_kiln, tug_boat, rocket, "
            + "rocket+rocket_hull, rocket+rocket_tanks, rocket+rocket_guidance, fish_farm, clinic, house+wash_tub"),
        // The Grey: the reactor and the dome.
        new(40000, "fusion, shielding, sun_power, fine_tuning",
            "fusion_reactor, ozone_shield, house, house+wash_tub, machine_shop, field, potato_plant 6, general_store, "
            + "sun_mirror, heart+slick_hull, machine_shop+flywheel, square, figurehead"),
    ];

    static readonly string[] Nursing = ["wash_tub", "sick_bay", "clinic"];

    readonly List<Step> _steps = [];

    public Plan(BuildableProperties heart)
    {
        foreach (var (index, stage) in Stages.Index())
        {
            Research.AddRange(stage.Learns.Split(", ").Select(Assets.Get<TechTreeNode>));
            foreach (var words in stage.Builds.Split(", ").Select(entry => entry.Split(' ')))
            {
                var names = words[0].Split('+');
                if (AutomaticPlayer.Has(Habit.NeverNurses) && names.Intersect(Nursing).Any()) continue;
                var what = names[0] == "heart" ? heart : Assets.Get<PlaceableProperties>(names[0]);
                var step = new Step(what, names is [_, var module] ? Assets.Get<ModuleProperties>(module) : null, index);
                _steps.AddRange(
                    Enumerable.Repeat(step, words is [_, var count] ? int.Parse(count, CultureInfo.InvariantCulture) : 1));
            }
        }
    }

    public List<TechTreeNode> Research { get; } = [];

    /// <summary>Of the stage that the town's research has come to.</summary>
    public int CurrentStage => _steps.Where(step => step.What is BuildableProperties && step.IsUnlocked)
        .GroupBy(step => (step.What, step.Module)).Max(steps => steps.First().Stage);

    public int Frontier => Stages[CurrentStage].Frontier;

    /// <summary>What the town has neither built nor begun, in order.</summary>
    public List<Step> StillToDo(Community town)
    {
        var left = new Dictionary<(PlaceableProperties, ModuleProperties?), int>();
        return _steps.FindAll(step =>
        {
            var key = (step.What, step.Module);
            return (left[key] = (left.TryGetValue(key, out var count) ? count : CountDone(step, town)) - 1) < 0;
        });
    }

    static int CountDone(Step step, Community town)
    {
        if (step.What is not BuildableProperties kind)
            return town.DecorationSlots.Sum(grid => grid.Decorations.Count(decoration => decoration.Properties == step.What));
        if (step.Module is { } module)
            return town.Buildables.Count(building => building.Properties == kind && building.HasModule(module));
        // An old barge comes with one.
        if (kind.Prefab.Get<Boat>() is { } boat)
            return town.Buildables.Count(building => building.Get<Boat>().OrNull()?.Type == boat.Type);
        return town.Buildables.Count(building => building.Properties == kind || building.Properties == kind.Upgrade
            || (building.Properties.Upgrade == kind && building.BuildPhase.IsBeingUpgraded()));
    }
}

static class BuildingViews
{
    public static bool Stands(this Buildable building) => building.BuildPhase == BuildPhase.Finished;

    /// <summary>A rocket that has flown had them all.</summary>
    public static bool HasModule(this Buildable building, ModuleProperties module) =>
        building.ReturnExtendable<ModuleManager>() is { } manager
        && (manager.IsActiveModule(module) || manager.HasLaunchedRocket());
}

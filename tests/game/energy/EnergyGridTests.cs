/*
 * Checks how cables join and split energy grids, how a grid shares energy among loads and
 * storages, and what alerts, sailing and the energy window make of it. xUnit creates the class
 * anew for each case, so each gets a fresh town and place counter, and Dispose ends the town.
 * Tests put buildings in a row with Build, join them with Town.Cable and read the shared grid
 * through GridOf. Grids merge and split with the cables, so a grid is fetched again after such a
 * change. The heart has a grid of its own, which counts in EnergyGridManager.Grids.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class EnergyGridTests : IDisposable
{
    readonly Town _town = Town.Start(drifters: 1);
    int _places;

    public void Dispose() => _town.Dispose();

    [Fact]
    public void A_cable_makes_one_grid_of_two_and_cutting_a_chain_makes_two_unless_it_is_a_ring()
    {
        Buildable[] chain = [Build("battery_bank"), Build("wind_turbine"), Build("battery_bank"), Build("wind_turbine")];
        _town.Run(0.1f);
        Assert.Contains("no_cable", Alerts(chain[0]));
        // The last link leads back to the first building and closes a ring of four cables. Counts
        // of two and two show that joining a grid to itself lists nobody twice.
        Town.Cable([.. chain, chain[0]]);
        _town.Run(0.1f);
        Assert.Equal((2, 2), (GridOf(chain[0]).Storages.Count, GridOf(chain[0]).Producers.Count));
        Assert.DoesNotContain("no_cable", Alerts(chain[0]));

        // The first cut opens the ring but leaves a chain, so there are still two grids: the
        // heart's and this one. The second cut splits the chain into buildings 0 and 1 and
        // buildings 2 and 3, which makes three.
        Cut(chain[3], chain[0]);
        Assert.Equal(2, EnergyGridManager.Grids.Count);
        Cut(chain[1], chain[2]);
        Assert.Equal(3, EnergyGridManager.Grids.Count);
        Assert.Equal([chain[2].Get<EnergyStorage>()!], GridOf(chain[3]).Storages);
        _town.Run(0.1f);
        // Two of the four cables are left, one in each half.
        Assert.Equal(2, Scenes.FindAll<EnergyGridConnection>().Count);
    }

    /// <summary>
    /// Efficiency is (4 + stored) / demand, at most 1: with 3 stored and a demand of 10 it is 0.7
    /// and the store is emptied. With 50 stored the demand is met and 50 + 4 - 10 = 44 remain. In
    /// the last row 3999 + 4 stops at the capacity of 4000.
    /// </summary>
    [Theory]
    [InlineData(10, 0, 0.4f, 0)]
    [InlineData(10, 3, 0.7f, 0)]
    [InlineData(10, 50, 1, 44)]
    [InlineData(1, 50, 1, 53)]
    [InlineData(0, 3999, 1, 4000)]
    public void A_second_of_the_balance_with_a_production_of_four(float demand, float stored, float efficiency, float left)
    {
        var (turbine, battery) = (Build("wind_turbine"), Build("battery_bank"));
        Town.Cable(turbine, battery);
        _town.Run(0.1f);
        TestLoad.On(battery, demand);
        // The charge is set after the last step, because a step would itself add energy to the
        // battery.
        battery.Get<EnergyStorage>()!.SetEnergyAmount(stored);

        GridOf(battery).CalculateEfficiency(deltaTime: 1);
        Assert.Equal(efficiency, GridOf(battery).GridEfficiency, 0.001f);
        Assert.Equal(left, GridOf(battery).ReturnStorageEnergy(), 0.001f);
    }

    /// <summary>
    /// Storages get equal shares, and what one can't take or give is split among the rest. Of 30
    /// coming in, the first has room for 4 of its 10, and the other 6 bring the rest from 10 to 13.
    /// Of 30 going out, the third has only 5, so the others give 12.5 each. In the last row just 8
    /// can be had.
    /// </summary>
    [Theory]
    [InlineData(new[] { 3996f, 0, 0 }, 30, new[] { 4000f, 13, 13 })]
    [InlineData(new[] { 100f, 50, 5 }, -30, new[] { 87.5f, 37.5f, 0 })]
    [InlineData(new[] { 1f, 0, 7 }, -30, new[] { 0f, 0, 0 })]
    public void Storages_share_what_comes_and_goes_and_make_up_for_each_other(float[] before, float change, float[] after)
    {
        var batteries = Array.ConvertAll(before, _ => Build("battery_bank").Get<EnergyStorage>()!);
        Town.Cable(batteries);
        foreach (var (battery, amount) in batteries.Zip(before)) battery.SetEnergyAmount(amount);

        var grid = batteries[0].EnergyGrid!;
        // Both calls take a positive amount and return what really moved, so the sign is turned
        // going in and coming out. The result may be smaller than the change asked for.
        var moved = change > 0 ? grid.FillStorageEnergy(change) : -grid.RequestStorageEnergy(-change);
        Assert.Equal(after, batteries.Select(battery => battery.EnergyAmount));
        Assert.Equal(after.Sum() - before.Sum(), moved);
    }

    [Fact]
    public void A_weak_grid_warns_also_while_time_stands_still_until_it_is_cabled_to_the_heart()
    {
        var turbine = Build("wind_turbine");
        // The bubble is searched for among inactive objects too, since nothing is wrong yet that
        // would show it.
        var bubble = Scenes.FindAll<InefficientEnergyGridWarningBubble>(includeInactive: true).Single();
        TestLoad.On(turbine, 10);
        _town.Run(0.2f);
        Assert.Equal(1, bubble.Count);
        // The warning and the efficiency of 4 / 10 must outlast the pause, and the second toggle
        // lets time run again. Then the heart's store covers the shortage and the warning goes.
        GameSpeedManager.ToggleGameSpeedZero();
        _town.Run(0.2f);
        Assert.Equal((1, 0.4f), (bubble.Count, GridOf(turbine).GridEfficiency));
        GameSpeedManager.ToggleGameSpeedZero();
        Town.Cable(_town.Heart, turbine);
        _town.Run(0.2f);
        Assert.Equal(0, bubble.Count);
    }

    [Theory]
    [InlineData("treadwheel", "no_cable")]
    [InlineData("battery_bank", "no_cable")]
    [InlineData("machine_shop", "no_cable")]
    [InlineData("Sails", "not_cabled_to_heart")]
    public void A_building_whose_cables_end_at_a_mast_says_so_until_they_reach_the_heart(string kind, string alert)
    {
        // The mast stands on a pontoon at the end of a walkway. A cable to it alone isn't enough
        // to silence the alert; the heart must be reached through it.
        var mast = Town.Pole(_town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable);
        var building = Build(kind);
        Town.Cable(building, mast);
        _town.Run(0.1f);
        Assert.Equal([alert], Alerts(building));
        Town.Cable(mast, _town.Heart);
        _town.Run(0.1f);
        Assert.Empty(Alerts(building));
    }

    [Fact]
    public void Cables_poles_and_charge_come_back_from_a_save()
    {
        var pontoon = _town.Walkway(_town.Heart, (0, 4), (0, 10), finished: true).EndHookable!.Buildable;
        var battery = Build("battery_bank");
        Town.Cable(_town.Heart, Town.Pole(pontoon), battery);
        Build("wind_turbine");
        _town.HeartGrid.RequestStorageEnergy(1000);
        // Set after the 1000 were taken from the heart, so that the battery's charge had no part
        // in it: 4000 + 123 = 4123.
        battery.Get<EnergyStorage>()!.SetEnergyAmount(123);

        _town.SaveAndLoad();
        _town.Run(0.1f);
        // The heart, the pole and the battery are the three links, joined by two cables. The
        // uncabled turbine keeps the second grid.
        Assert.Equal((2, 3), (EnergyGridManager.Grids.Count, _town.HeartGrid.Links.Count));
        Assert.Equal(4123, _town.HeartGrid.ReturnStorageEnergy());
        Assert.Equal(2, Scenes.FindAll<EnergyGridConnection>().Count);
    }

    [Fact]
    public void A_thousand_links_cuts_removals_and_loads_neither_make_nor_lose_energy()
    {
        // The fixed seed makes the same thousand steps come up in each run, so a failure can be
        // repeated.
        var dice = new Dice(7);
        List<Buildable> standing = [];
        double expected = 0;
        for (var step = 1; step <= 1000; step++)
        {
            while (standing.Count < 10) standing.Add(Build(dice.Range(0, 2) == 0 ? "wind_turbine" : "battery_bank", standing));
            var (one, other) = (standing[dice.Range(0, 10)], standing[dice.Range(0, 10)].Get<EnergyGridConnector>()!);
            var connector = one.Get<EnergyGridConnector>()!;
            switch (dice.Range(0, 10))
            {
                // Half of the rolls try to link. When the guard refuses, no other case matches and
                // the step changes nothing.
                case < 5 when connector != other && connector.CanConnect() && other.CanConnect() && !other.IsConnected(connector):
                    EnergyGrid.Connect(connector, other);
                    break;
                case 5 or 6:
                    EnergyGrid.DisconnectWithIndex(connector, (uint)dice.Range(0, 2));
                    break;
                case 7:
                    // What a removed battery holds leaves the books with it, so it must be read
                    // before the removal. The next round fills the gap with a new building.
                    expected -= one.Get<EnergyStorage>()?.EnergyAmount ?? 0;
                    standing.Remove(one);
                    one.Remove();
                    break;
                // Reuses the load a building already carries, so that its demand is replaced and
                // not added to.
                case > 7:
                    (one.Get<TestLoad>() ?? TestLoad.On(one, 0)).CurrentEnergyConsumption = dice.Range(0, 6);
                    break;
            }
            // A step of zero seconds lets the changes take effect without making energy. The time
            // that counts is the 20 seconds Balance gives each grid; the heart's is left out, as
            // its store isn't in the sum below.
            _town.Game.Step(0);
            foreach (var grid in EnergyGridManager.Grids.Where(grid => !grid.IsTownheartGrid)) expected += Balance(grid, 20);
            _town.AssertBooksAreRight();
            if (step % 250 == 0)
            {
                // Loading replaces the buildings, so the list is drawn up again. The sum must
                // still match afterwards, within a tolerance for rounding.
                _town.SaveAndLoad();
                standing = [.. _town.Buildings("wind_turbine"), .. _town.Buildings("battery_bank")];
            }
            Assert.Equal(expected, standing.Sum(building => building.Get<EnergyStorage>()?.EnergyAmount ?? 0), 0.5);
        }
        // Without this, a run in which no energy was ever stored would pass too.
        Assert.True(expected > 0);
    }

    [Fact]
    public void A_town_that_sails_itself_dry_stands_until_it_has_stored_ten()
    {
        var engine = _town.Community.Engine!;
        // With the capstan off, only the amounts put in by hand refill the store.
        _town.Heart.Get<EnergyManualProducer>()!.Deactivate();
        Town.Override(Town.Definition("water_tank"), "_weight", 400f);
        Build("water_tank");
        _town.Run(0.1f);
        Assert.Equal(2500, Engine.ReturnRange());

        engine.ConsumeEnergy(2499);
        Assert.Equal(5, Engine.ReturnMoveableDistance(5));
        engine.ConsumeEnergy(100);
        // Nine stored leaves the town standing, and the tenth ends the cooldown.
        _town.HeartGrid.FillStorageEnergy(9);
        _town.Run(0.1f);
        Assert.Equal(0, Engine.ReturnMoveableDistance(5));
        _town.HeartGrid.FillStorageEnergy(1);
        _town.Run(0.1f);
        Assert.False(Engine.IsCoolingDown);

        // As after a cancelled order.
        _town.Heart.FinishBuilding();
        // Finishing the heart again must not fill its store anew: the 9 + 1 put in are all there
        // is.
        Assert.Equal(10, _town.HeartGrid.ReturnStorageEnergy());
    }

    [Fact]
    public void Sails_pull_only_while_they_are_cabled_to_the_heart()
    {
        var sails = Build("Sails");
        _town.Run(0.1f);
        Assert.Equal(1200, Engine.TownTugCapacity);
        Assert.Contains("not_cabled_to_heart", Alerts(sails));
        Town.Cable(sails, _town.Heart);
        _town.Run(0.1f);
        // The sails add 250 to the 1200 the town has without them, and lose it as soon as salvage
        // begins, while they still stand.
        Assert.Equal(1450, Engine.TownTugCapacity);
        Assert.Empty(Alerts(sails));
        sails.Salvage();
        _town.Run(0.2f);
        Assert.Equal((BuildPhase.Deconstructing, 1200), (sails.BuildPhase, Engine.TownTugCapacity));
        Assert.Empty(Alerts(sails));
    }

    /// <summary>What the grid's storages must gain: all that is made, less what is used and what finds no room.</summary>
    static double Balance(EnergyGrid grid, float seconds)
    {
        // The room must be read before CalculateEfficiency fills or drains the storages, and the
        // efficiency after it. With 4 made, 5 used and 10 stored, 20 seconds give 80 - 100 * 0.9 =
        // -10: the store runs empty.
        var (made, room) = (grid.ReturnEnergyProduction() * seconds, grid.ReturnStorageCapacity() - grid.ReturnStorageEnergy());
        grid.CalculateEfficiency(seconds);
        return Math.Min(made - grid.ReturnEnergyConsumption() * seconds * grid.GridEfficiency, room);
    }

    /// <summary>
    /// Without a list, buildings take the next place in a row: x = 8, 15, 22 and so on. With one,
    /// the first of ten places that nobody in it occupies is used again, which needs fewer than ten
    /// standing.
    /// </summary>
    Buildable Build(string kind, List<Buildable>? standing = null)
    {
        var place = standing is null ? _places++
            : Enumerable.Range(0, 10).First(free => !standing.Exists(other => other.Transform.Position.X == 8 + 7 * free));
        return _town.Place(kind, (8 + 7 * place, 0), finished: true);
    }

    static EnergyGrid GridOf(Buildable building) => building.Get<EnergyGridConnector>()!.EnergyGrid!;

    static void Cut(Buildable a, Buildable b) =>
        EnergyGrid.Disconnect(a.Get<EnergyGridConnector>()!, b.Get<EnergyGridConnector>()!);

    static IEnumerable<string> Alerts(Buildable building) => building.Alerts().Select(alert => alert.Name);

    [Fact]
    public void In_the_energy_window_a_generators_slider_says_what_it_sets_and_the_rest_what_is_made()
    {
        using var town = Town.Start(drifters: 0);
        GameManager.UIManager!.DisplayPanel(PanelID.EnergyGridOverview);
        town.Run(1);
        var row = Scenes.FindAll<EnergyFillSlider>().Single();
        var (slider, percent) = (row.GetInChildren<Slider>()!, row.GetInChildren<Label>()!);
        var heading = Scenes.FindAll<Label>().Single(label => label.PlainText == "Makes");
        // The percentage comes up again after the heading, to check that the tooltip changes back
        // with the pointer. The part's name is in both texts so that a failure tells which part
        // was wrong.
        foreach (var (part, tip) in ((UiElement, string)[])
            [(slider, "It starts when"), (percent, "It starts"), (heading, "Energy that is made"), (percent, "It starts")])
        {
            town.Game.Point(part);
            town.Run(1);
            Assert.StartsWith($"{part.Name}: {tip}", $"{part.Name}: {TooltipPanel.FormatTooltip(TooltipPanel.Provider)}");
        }
    }
}

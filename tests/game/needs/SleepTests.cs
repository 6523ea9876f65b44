using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class SleepTests
{
    static Town AsleepTown()
    {
        var town = Town.Start(drifters: 5, needs: true);
        town.Place("shelter", at: (8, 0), finished: true);
        town.Run(10);
        town.SkipToNight();
        town.RunUntil(() => town.Drifters.TrueForAll(one => one.IsSleeping), 30);
        return town;
    }

    static int Stiffness(Agent drifter) => drifter.Morale.MoraleEffects.OfType<SleptOnFloorMoraleEffect>().Single().DaysOnFloor;

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_housed_sleep_in_bed_and_the_others_on_the_heart_through_a_fast_night(bool reloads)
    {
        using var town = AsleepTown();
        if (reloads) town.SaveAndLoad();
        town.RunUntil(() => town.Drifters.TrueForAll(one => one.IsSleeping), 5);
        var shelter = town.Buildings("shelter")[0];
        Assert.Equal([true, true, true, false, false], town.Drifters.Select(one => one.Transform.IsChildOf(shelter.Transform)));
        Assert.True(Vector3.Distance(town.Drifters[3].Transform.Position, town.Drifters[4].Transform.Position) > 2);
        Assert.All(town.Drifters,
            one => Assert.Equal(DrifterEyesHandler.EyeState.Closed, one.GetInChildren<DrifterEyesHandler>()!.State));
        town.RunUntil(() => town.DayNumber == 2 && !town.Drifters.Exists(one => one.IsSleeping), 15);
        Assert.Equal([0, 0, 0, 1, 1], town.Drifters.Select(Stiffness));
        Assert.True(shelter.Get<Rejuvenator>()!.CanBeSalvaged());
    }

    [Fact]
    public void Sleepers_who_are_woken_leave_no_sign_and_no_taken_bed()
    {
        using var town = AsleepTown();
        Assert.Equal(2, town.Drifters.Count(one => one.WorldIconHandler.HasActiveIcons()));
        foreach (var drifter in town.Drifters) drifter.Assignment!.Stop(ProjectFlags.Cancelled);
        Assert.DoesNotContain(town.Drifters, one => one.WorldIconHandler.HasActiveIcons());
        Assert.Equal(Rejuvenator.Stage.Idle, town.Buildings("shelter")[0].Get<Rejuvenator>()!.CurrentStage);
        town.SkipToNextMorning();
        town.SkipToNight();
        town.RunUntil(() => town.Drifters.TrueForAll(one => one.IsSleeping), 30);
    }

    [Theory]
    [InlineData(true, true)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Whoever_loses_the_bed_to_the_architect_at_night_still_sleeps(bool isAsleep, bool isStored)
    {
        using var town = Town.Start(needs: true);
        var shelter = town.Place("shelter", at: (8, 0), finished: true);
        town.Run(10);
        town.SkipToNight();
        if (isAsleep) town.RunUntil(() => town.Drifters.TrueForAll(one => one.IsSleeping), 30);

        new BuildingHands(town).Rearrange(shelter, isStored ? null : (-8, 0));
        town.RunUntil(() => town.Drifters.TrueForAll(one => one.IsSleeping && IsInBed(one) != isStored), 30);

        bool IsInBed(Agent drifter) => drifter.Transform.IsChildOf(shelter.Transform);
    }

    [Fact]
    public void The_people_of_a_house_that_is_torn_down_move_to_another()
    {
        using var town = Town.Start(needs: true);
        var (old, other) = (town.Place("shelter", at: (8, 0), finished: true), town.Place("house", at: (-8, 0), finished: true));
        Assert.Equal(3, old.Get<House>()!.InhabitantCount);
        old.Salvage();
        town.RunUntil(() => !old.Exists(), 200);
        Assert.All(town.Drifters, one => Assert.Equal(other.Get<House>(), one.ReservedHouse));
    }

    [Fact]
    public void The_player_gives_a_bed_to_another_in_the_houses_panel()
    {
        using var town = Town.Start(drifters: 4);
        var shelter = town.Place("shelter", at: (8, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.BuildablePanel, shelter);
        town.Run(0.5f);
        Scenes.FindFirst<HouseSlot>()!.GetInChildren<Dropdown>()!.Value = 4;
        town.SaveAndLoad();
        Assert.Equal([town.Drifters[3], town.Drifters[1], town.Drifters[2]],
            town.Buildings("shelter")[0].Get<House>()!.Inhabitants);
        Assert.Null(town.Drifters[0].ReservedHouse);
    }

    [Fact]
    public void Whoever_makes_room_for_another_takes_the_bed_that_falls_free()
    {
        using var town = Town.Start(drifters: 5);
        var first = town.Place("shelter", at: (8, 0), finished: true);
        var second = town.Place("shelter", at: (-8, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.BuildablePanel, first);
        town.Run(0.5f);
        Scenes.FindFirst<HouseSlot>()!.GetInChildren<Dropdown>()!.Value = 4;
        Assert.Equal([town.Drifters[3], town.Drifters[1], town.Drifters[2]], first.Get<House>()!.Inhabitants);
        Assert.Equal([town.Drifters[0], town.Drifters[4], null], second.Get<House>()!.Inhabitants);
    }

    [Fact]
    public void A_bed_that_was_emptied_stays_free_and_one_whose_sleeper_moves_house_goes_to_the_homeless()
    {
        using var town = Town.Start(drifters: 6);
        var first = town.Place("shelter", at: (8, 0), finished: true);
        var second = town.Place("shelter", at: (-8, 0), finished: true);
        GameManager.UIManager!.DisplayPanel(PanelID.BuildablePanel, first);
        town.Run(0.5f);
        Pick(0);
        Assert.Equal([null, town.Drifters[1], town.Drifters[2]], first.Get<House>()!.Inhabitants);

        Pick(4);
        Assert.Equal([town.Drifters[3], town.Drifters[1], town.Drifters[2]], first.Get<House>()!.Inhabitants);
        Assert.Equal([town.Drifters[0], town.Drifters[4], town.Drifters[5]], second.Get<House>()!.Inhabitants);

        void Pick(int line)
        {
            Scenes.FindFirst<HouseSlot>()!.GetInChildren<Dropdown>()!.Value = line;
            town.Run(0.5f);
        }
    }

    [Fact]
    public void A_night_in_a_house_with_a_wash_tub_takes_pollution_off()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 3, fittings 2, salt 2", needs: true);
        town.Place("house", at: (8, 0), finished: true)
            .Get<ModuleManager>()!.PlaceModule(Assets.Get<ModuleProperties>("wash_tub"));
        town.Run(10);
        town.Drifters[0].Vitals.Pollution.Set(4);
        town.SkipToNight();
        town.Run(30);
        Assert.Equal(2.5f, town.Drifters[0].Vitals.Pollution.Level);
    }
}

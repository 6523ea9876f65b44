using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public class WalkwayTests
{
    static Buildable EndOf(WalkwaySegment walkway) => walkway.EndHookable!.Buildable;

    [Fact]
    public void Walkways_are_built_one_after_the_other_and_carry_the_builders_of_a_store()
    {
        using var town = Town.Start(drifters: 2, stock: "driftwood 10");
        var first = town.Walkway(town.Heart, (5, 0), (11, 0));
        town.Walkway(EndOf(first), (13, 0), (19, 0));
        town.SaveAndLoad();
        var store = town.Place("crate_stack", at: (23, 0));
        town.RunUntil(() => store.BuildPhase, reaches: BuildPhase.Finished, 300);
        Assert.Equal((2, 0), (town.Community.WalkwayPontons.Count, town.Stock("driftwood")));
        Assert.All(town.Community.WalkwaySegments, walkway => Assert.Equal(BuildPhase.Finished, walkway.Buildable.BuildPhase));
    }

    [Fact]
    public void A_walkway_that_alone_holds_a_building_stays_until_there_is_a_second_way()
    {
        using var town = Town.Start(drifters: 1);
        var first = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        var store = town.Place("crate_stack", at: (15, 0), finished: true);
        Assert.False(first.Buildable.CanBeDeconstructed(out var reason));
        Assert.Equal("Building_HoldsTown", reason.Term);

        town.Walkway(town.Heart, (5, 3), (11.2f, 0.6f), to: EndOf(first), finished: true);

        Assert.True(first.Buildable.CanBeDeconstructed(out _));
        first.Buildable.Salvage();
        town.RunUntil(() => !first.Exists() && town.Stock("driftwood") == 2);
        Assert.True(store.Get<Construction>()!.IsConnectedToTownheart());
    }

    [Fact]
    public void A_second_way_that_was_called_off_releases_no_other()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 2");
        var first = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        town.Place("crate_stack", at: (15, 0), finished: true);
        var second = town.Walkway(town.Heart, (5, 3), (11.2f, 0.6f), to: EndOf(first)).Buildable;
        Assert.True(first.Buildable.CanBeDeconstructed(out _));
        town.RunUntil(() => second.AssignedProject is { Assignments.Count: > 0 });
        second.Salvage();
        Assert.Equal(BuildPhase.HaulTo, second.BuildPhase);
        Assert.False(first.Buildable.CanBeDeconstructed(out _));
    }

    [Fact]
    public void A_dead_end_is_salvaged_through_its_pontoon_but_not_with_a_building_at_its_side()
    {
        using var town = Town.Start(drifters: 1);
        var walkway = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        var (pontoon, store) = (EndOf(walkway), town.Place("crate_stack", at: (8, 3), finished: true));
        Assert.False(walkway.Buildable.CanBeDeconstructed(out _) || pontoon.CanBeDeconstructed(out _));
        store.Remove();

        pontoon.Salvage();

        town.RunUntil(() => !pontoon.Exists() && town.Stock("driftwood") == 2);
        Assert.Equal([town.Heart], town.Community.Buildables);
        Assert.Equal([town.Heart.Get<Hookable>()!], Hookable.Hookables);
    }

    [Fact]
    public void A_pole_that_is_being_built_on_a_pontoon_goes_with_it_its_plank_comes_home_and_its_builder_is_free()
    {
        using var town = Town.Start(drifters: 1, stock: "planks 1");
        var walkway = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        var pole = EndOf(walkway).Get<DecorationSlots>()!.AddDecoration(
            Assets.Get<DecorationProperties>("deck_pole"), DecorationProperties.Turns.Full, 0, (int[])[0])!;
        var site = pole.ConstructionHandler;
        town.RunUntil(() => site is { BuildPhase: BuildPhase.Build, AssignedProject.Assignments.Count: 1 }, 300);
        var work = site.AssignedProject!;
        walkway.Buildable.Remove();
        Assert.Empty(work.Assignments);
        town.Run(1);
        Assert.Equal((false, 1), (pole.Exists(), town.Stock("planks", town.Heart)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_walkway_gets_a_pontoon_when_the_square_at_its_end_goes(bool savedMeanwhile)
    {
        using var town = Town.Start(drifters: 2, content: TestBuildings.Content);
        var yard = town.Place("yard", at: (8, 0), finished: true);
        var around = town.Walkway(town.Heart, (0, 4), (0, 10), finished: true);
        town.Walkway(EndOf(around), (1, 11), (8, 3), to: yard, finished: true);
        yard.Salvage();
        if (savedMeanwhile) town.SaveAndLoad();
        town.RunUntil(() => town.Buildings("yard").Count, reaches: 0);
        Assert.Equal(2, town.Community.WalkwayPontons.Count);
    }

    [Theory]
    [InlineData(true, 1)]
    [InlineData(false, 0)]
    public void A_loaded_walkway_without_its_end_gets_a_new_one_or_is_removed(bool canBeReplaced, int walkways)
    {
        using var town = Town.Start(drifters: 0, content: TestBuildings.Content);
        var walkway = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true, kind: "footbridge");
        EndOf(walkway).Remove();
        if (!canBeReplaced) Town.Override(walkway.Buildable.Properties, "WalkwayPontonProperties", Town.Definition("shed"));
        town.SaveAndLoad();
        Assert.Contains("end hookable", Assert.Single(town.TakeLog()).Message);
        Assert.Equal((walkways, walkways), (town.Community.WalkwaySegments.Count, town.Community.WalkwayPontons.Count));
    }

    [Fact]
    public void A_walkway_with_a_corner_saved_twice_still_shows_on_the_chart()
    {
        using var town = Town.Start(drifters: 0);
        var corners = town.Walkway(town.Heart, (5, 0), (11, 0), finished: true).Buildable.OutlinePositions!;
        corners[1] = corners[0];
        town.SaveAndLoad();
        town.OpenChart();
        Assert.Empty(town.TakeLog());
    }

    [Theory]
    [InlineData(5.8f, 2.4f, "town_heart", 5, 2)]
    [InlineData(7, -4, "town_heart", 5, -4)]
    [InlineData(7.1f, -3.5f, null, 0, 0)]
    [InlineData(5.2f, -4.2f, null, 0, 0)]
    [InlineData(9.3f, 1.5f, "walkway_6", 9, 1)]
    // As near to both: the edge whose middle is nearer wins.
    [InlineData(5.75f, 1.75f, "town_heart", 5, 2)]
    public void A_point_snaps_to_the_nearest_edge_that_it_lies_in_front_of(float x, float z, string? to,
        float snappedX, float snappedZ)
    {
        using var town = Town.Start(drifters: 0);
        town.Walkway(town.Heart, (5, 0), (11, 0), finished: true);
        var point = new Vector3(x, 0, z);
        Hookable.TryHook(out var hook, out var hookable, 2, point);
        Assert.Equal(to, hookable.OrNull()?.Buildable.Properties.AssetName);
        if (hook is not null)
            Assert.InRange(Vector3.Distance(new(snappedX, 0, snappedZ), hook.ReturnPosition(point, snap: true, out _)),
                0, 0.001f);
    }
}

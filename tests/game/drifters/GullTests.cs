using WrackleGame;
using static WrackleGame.Bird;

namespace Wrackle.Tests;

public sealed class GullTests
{
    static Bird Gull(Town town, float x = 20) =>
        BirdDescriptor.CreateInstance(ActorType.Seagull)!.Spawn<Bird>(town.Community, new(x, 5, 0));

    static BirdHouse Cote(Town town) => town.Place("bird_house", at: (7, 0), finished: true).Get<BirdHouse>()!;

    static bool IsWarned => Scenes.FindFirst<BirdLeavingWarningBubble>().OrNull()?.GetInChildren<Button>().Exists() ?? false;

    static Transform Whale => Scenes.FindFirst<CrazyWhaleAI>()!.GetInChildren<ModelView>()!.Transform;

    [Fact]
    public void Its_name_shows_while_the_key_for_names_is_held()
    {
        using var town = Town.Start(drifters: 1);
        var gull = Gull(town);
        WrackleInputManager.TryActiveControllerActionKeyCode(CtlmapConsts.Action.Show_Drifter_Names, out var key);
        Devices.Post(new KeyEvent(key, true));
        town.Run(0.2f);
        Assert.Equal(gull.Name, Assert.Single(gull.GetAllInChildren<Label>()).Text);
    }

    [Fact]
    public void A_gull_is_fed_fetches_what_it_may_for_the_stores_and_sleeps_in_the_cote()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 8");
        var cote = Cote(town);
        town.Float("old_net 2", (60, 0));
        town.Float("kelp 1", (40, 0));
        town.Float("driftwood 1", (30, 0));
        town.Float("old_net 1", (400, 0));
        cote.ItemGroups.Single(group => group.Contains(Town.Kind("kelp"))).Enabled = false;
        var gull = Gull(town);

        town.RunUntil(() => town.Stock("old_net", town.Heart), reaches: 2, maxSeconds: 250);
        town.Run(30);
        Assert.Equal((2, 11, 0, 0), (town.Stock("herring"), cote.FoodStore, town.Stock("kelp"), town.Stock("driftwood")));
        Assert.Equal(2, town.Stock("old_net"));

        town.SkipToNight();
        town.RunUntil(() => gull.State, reaches: BirdState.Sleeping);
        Assert.True(cote.PerchSpots.IsAttached(gull.Transform));
        town.SkipToNextMorning();
        town.RunUntil(() => gull.State, reaches: BirdState.Eating, maxSeconds: 5);
    }

    [Theory]
    [InlineData(false, 7)]
    [InlineData(true, 3)]
    public void Without_a_home_or_without_food_it_leaves_after_a_day_of_warning(bool isHoused, int lastDay)
    {
        using var town = Town.Start(drifters: 1);
        if (isHoused) Cote(town);
        var gull = Gull(town);

        for (var day = 1; day <= lastDay; day++)
        {
            town.Run(1);
            Assert.Contains(gull, town.Community.Birds);
            Assert.Equal(day == lastDay, IsWarned);
            town.SkipToNextMorning();
        }
        town.Run(1);

        Assert.Empty(town.Community.Birds);
        Assert.False(IsWarned);
        town.RunUntil(() => !gull.Exists(), maxSeconds: 60);
    }

    [Fact]
    public void Gulls_that_a_limit_keeps_from_their_herring_or_their_work_name_it()
    {
        using var town = Town.Start(drifters: 1);
        town.Place("fishing_hut", at: (30, 0), finished: true);
        var cote = Cote(town);
        Gull(town);
        var limits = GameManager.ResourceManager!;
        town.Run(1);
        Assert.Contains(BuildableSettings.Current.ErrorNoItemsToSalvageProperties, cote.Alerts());
        limits.AddResourceLimit(Town.Kind("kelp"));
        limits.UpdateResourceLimit(Town.Kind("kelp"), 0);
        town.Float("kelp 1", (40, 0));
        town.Run(2);
        Assert.Contains(BuildableSettings.Current.ErrorProductionLimitReachedProperties, cote.Alerts());
        Assert.DoesNotContain(BuildableSettings.Current.ErrorNoItemsToSalvageProperties, cote.Alerts());
    }

    [Theory]
    [InlineData(9, BirdState.CirclingTown)]
    [InlineData(30, BirdState.PerchingAround)]
    public void Building_near_a_perched_gull_sends_it_up(float x, BirdState expected)
    {
        using var town = Town.Start(drifters: 0);
        var gull = Gull(town);
        town.RunUntil(() => gull.IsPerched, maxSeconds: 15);

        BuildableEvent.Dispatch(GameEventType.BuildablePlaced, town.Place("crate_stack", at: (x, 0), finished: true));
        town.Run(3);

        Assert.Equal((expected, expected == BirdState.PerchingAround), (gull.State, gull.IsPerched));
    }

    [Theory]
    [InlineData("bird_house")]
    [InlineData("general_store")]
    public void A_gull_stays_in_town_when_the_architect_takes_away_what_it_sits_on(string roof)
    {
        using var town = Town.Start(drifters: 0);
        var building = town.Place(roof, at: (12, 0), finished: true);
        var gull = Gull(town);
        town.RunUntil(() => gull.IsPerched, maxSeconds: 15);
        Assert.Equal(building, gull.GetInParents<Buildable>());

        SingleConstructionPreviewStrategy.Park(building);
        town.Run(60);

        Assert.True(gull.IsActiveAndEnabled && gull.IsPerched);
        Assert.Equal(town.Heart, gull.GetInParents<Buildable>());
    }

    [Fact]
    public void No_two_gulls_of_a_flock_have_one_name()
    {
        using var town = Town.Start(drifters: 0);
        Assert.Distinct(Enumerable.Range(0, 14).Select(_ => Gull(town).Name).ToList());
    }

    [Fact]
    public void A_full_cote_takes_no_more_gulls_and_no_more_debris()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 8");
        var cote = Cote(town);
        cote.EnableItemExport(false);
        town.Give("kelp 22", cote.Buildable);
        town.Float("kelp 6", (40, 0));
        for (var i = 0; i < 7; i++) Gull(town);

        town.Run(150);

        Assert.Equal((6, 24), (cote.Birds.Count, town.Stock("kelp", cote.Buildable)));
        Assert.Single(town.Community.Birds, gull => !gull.BirdHouse.Exists());
    }

    [Fact]
    public void A_cote_that_the_player_keeps_from_being_filled_or_emptied_says_so()
    {
        using var town = Town.Start(drifters: 0);
        var cote = Cote(town);
        town.Give("kelp 24", cote.Buildable);
        Gull(town);
        town.RunUntil(() => cote.Birds.Count, reaches: 1);
        cote.RefillFood = false;
        cote.EnableItemExport(false);
        town.Run(0.2f);
        Assert.Superset(
            new HashSet<string> { "gulls_hungry", "output_full" }, cote.Alerts().Select(alert => alert.Name).ToHashSet());
    }

    [Fact]
    public void While_somebody_goes_hungry_the_gulls_leave_the_fish_to_the_kitchen()
    {
        using var town = Town.Start(drifters: 1, needs: true).Aboard();
        var cote = Cote(town);
        Gull(town);
        town.RunUntil(() => cote.Birds.Count, reaches: 1);
        town.Producer("kitchen").KeepMaking("grill_herring");
        town.Drifters[0].Vitals.Hunger.SetValue(-150);
        for (var catches = 0; catches < 2; catches++)
        {
            town.Give("herring 1");
            town.Run(20);
        }
        town.RunUntil(() => town.Drifters[0].Vitals.Hunger.Amount, reaches: 0);

        town.Give("herring 1");
        town.RunUntil(() => cote.FoodStore > 0);
    }

    [Theory]
    [InlineData(BirdState.GettingItem)]
    [InlineData(BirdState.ReturningItem)]
    public void Nothing_is_lost_when_a_gull_is_set_free_on_its_errand(BirdState errand)
    {
        using var town = Town.Start(drifters: 1, stock: "herring 1");
        Cote(town);
        var piece = town.Float("bottles 2", (60, 0));
        var gull = Gull(town);
        town.RunUntil(() => gull.State, reaches: errand, maxSeconds: 200);

        gull.SetFree();
        town.Run(1);

        Assert.Equal(2, town.Total("bottles") + piece.Inventory.ReturnAllItems().Count(item => item.IsAvailable()));
    }

    [Fact]
    public void A_cote_that_is_taken_down_turns_its_gulls_out_and_gives_up_its_goods()
    {
        using var town = Town.Start(drifters: 1, stock: "herring 2");
        var cote = Cote(town);
        town.Give("kelp 2", cote.Buildable);
        cote.EnableItemExport(false);
        var gull = Gull(town);
        town.RunUntil(() => gull.State, reaches: BirdState.Eating);

        cote.Buildable.Salvage();
        town.RunUntil(() => !cote.Exists(), maxSeconds: 250);

        Assert.Equal((2, BirdState.PerchingAround), (town.Stock("kelp"), gull.State));
    }

    [Theory]
    [InlineData(BirdState.WaitingForFood)]
    [InlineData(BirdState.ReturningItem)]
    public void After_loading_each_is_where_it_was_and_goes_on(BirdState moment)
    {
        using var town = Town.Start(drifters: 1, stock: "herring 6");
        Cote(town);
        town.Patch("bottle_slick", (80, 0));
        // Six in the cote, two on the heart's roof and one with nowhere to sit.
        for (var i = 0; i < 9; i++) Gull(town, x: 15 + i);
        town.Run(5);
        town.RunUntil(() => town.Community.Birds.Exists(gull => gull.State == moment), maxSeconds: 200);
        var places = town.Community.Birds.ConvertAll(gull => gull.Transform.Position);
        var before = Describe();

        town.SaveAndLoad();

        Assert.Equal(before, Describe());
        Assert.All(town.Community.Birds.Zip(places), pair =>
            Assert.InRange(Vector3.Distance(pair.First.Transform.Position, pair.Second), 0, 1));
        town.RunUntil(() => town.Stock("bottles") >= 6, maxSeconds: 200);

        List<string> Describe() => town.Community.Birds.ConvertAll(gull =>
            $"{gull.Name} {gull.State} {gull.PerchIndex} {gull.IsFed} {gull.Happiness} {gull.BirdHouse.OrNull()?.FoodStore}");
    }

    [Fact]
    public void The_whale_comes_up_near_the_town_on_every_round()
    {
        using var town = Town.Start(drifters: 0);
        var whale = Whale;

        for (var round = 0; round < 2; round++)
        {
            town.RunUntil(() => whale.Position.Y > -2, maxSeconds: 500);
            Assert.InRange(whale.Position.Length(), 40, 110);
            town.RunUntil(() => whale.Position.Y < -10, maxSeconds: 100);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_whale_dives_under_a_landmark_and_under_a_wide_town(bool isTown)
    {
        using var town = Town.Start(drifters: 0);
        if (isTown) town.Place("crate_stack", at: (60, 0), finished: true);
        else town.Landmark("ship_wreck", (60, 0));
        var whale = Whale;
        float Distance() => Vector2.Distance(whale.Position.Vector2TopDown(), new(60, 0));

        town.RunUntil(() => Distance() < 10, maxSeconds: 500);

        Assert.False(town.Game.RunUntil(() => whale.Position.Y > -10 && Distance() < 10, 10, Town.FrameTime));
    }
}

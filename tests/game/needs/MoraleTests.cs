using System.Globalization;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class MoraleTests
{
    static int Points(Agent drifter, string id) =>
        drifter.Morale.MoraleEffects.Single(effect => effect.Name == id) is var found && found.IsActive()
            ? found.ReturnModifier()
            : 0;

    [Theory]
    [InlineData(-5, 0, 0, 32)]
    [InlineData(33, 1, 33, 65)]
    [InlineData(100, 2, 66, 100)]
    public void Bands_cover_the_whole_range_though_their_widths_fall_short(int morale, int band, int lowest, int highest)
    {
        const string Thirds = "MoraleProperties thirds: { subtractNeed: false, moraleRange: 0 100, " +
            "categories: [{ id: Unhappy }, { id: Neutral }, { id: Happy }, { id: Ecstatic, minimumLevel: 5 }] }";
        using var town = Town.Start(drifters: 1, content: Thirds);
        var scale = Assets.Get<MoraleProperties>("thirds");
        Assert.True(scale.TryReturnCategory(morale, 0, 10, out var category, out var index));
        scale.TryReturnCategoryLimits(0, 10, category, out var limits);
        Assert.Equal((band, lowest, highest), (index, limits.Minimum, limits.Maximum));
    }

    [Fact]
    public void The_tabs_rows_less_the_need_are_the_mood_and_the_band_speeds_up_work()
    {
        using var town = Town.Start(needs: true);
        var drifter = town.Drifters[0];
        GameEvent.Dispatch(GameEventType.NewGameStart);
        drifter.Attributes.AddLevel(2, false, false, false);
        GameManager.UIManager!.DisplayPanel(PanelID.AgentPanel, drifter);
        Scenes.FindFirst<AgentPanel>()!.SetTabActive(AgentPanelTab.Morale);
        town.Run(200);
        var rows = Scenes.FindAll<AgentMoraleModifierEntry>()
            .Select(row => int.Parse(row.GetAllInChildren<Label>()[^1].Text, CultureInfo.InvariantCulture)).ToList();
        Assert.Equal([12, 10, 6, -6], rows);
        Assert.Equal(rows.Sum() - 2, drifter.Morale.CurrentMood);
        var cheerful = drifter.Attributes.ReturnAttributeModifier(DrifterAttributes.AttributeType.Construction);
        drifter.Morale.SetMorale(0);
        Assert.Equal(1.1f, cheerful / drifter.Attributes.ReturnAttributeModifier(DrifterAttributes.AttributeType.Construction),
            3);
    }

    [Fact]
    public void The_towns_sign_is_that_of_its_unhappiest_drifter()
    {
        using var town = Town.Start(drifters: 3);
        foreach (var (drifter, morale) in town.Drifters.Zip([50, -50, 50])) drifter.Morale.SetMorale(morale);
        town.Run(0.1f);
        Assert.Equal("mood_1", Scenes.FindFirst<CommunityMorale>()!.Get<Image>()!.Sprite!.Name);
    }

    [Theory]
    [InlineData("research_done", 3)]
    [InlineData("area_scouted", 3)]
    [InlineData("under_way", 3)]
    [InlineData("gull_rescued", 3)]
    [InlineData("gull_left", -6)]
    [InlineData("drifter_rescued", 5)]
    [InlineData("soaked", -3)]
    [InlineData("town_beauty", 3)]
    [InlineData("energy_low", -5)]
    public void What_happens_in_town_moves_the_mood(string effect, int points)
    {
        using var town = Town.Start(drifters: 1, needs: true);
        var cause = Prepare(town, effect);
        town.Run(0.2f);
        Assert.Equal(0, Points(town.Drifters[0], effect));
        cause();
        town.Run(0.2f);
        Assert.Equal(points, Points(town.Drifters[0], effect));
    }

    /// <summary>Goes as far as it can without setting the effect off, and returns the last step.</summary>
    static Action Prepare(Town town, string effect)
    {
        var world = GameManager.WorldManager!.World!;
        switch (effect)
        {
            case "research_done":
                return () => GameEventDispatcher.Dispatch(GameEventType.ResearchFinished);
            case "area_scouted":
                Assert.True(WorldManager.TryReturnCurrentRegion(out var region));
                return () => ScoutingEvent.DispatchRegionScouted(town.Drifters[0], region);
            case "under_way":
                Sail(1000);
                return () => Sail(1);
            case "gull_rescued":
                return Waiting("gull_rock").Rescue;
            case "gull_left":
                var perch = Waiting("gull_rock");
                perch.Rescue();
                return () => town.Community.RemoveBird(perch.Bird!);
            case "drifter_rescued":
                return Waiting("castaway_raft").Rescue;
            case "soaked":
                // The first crew begins in the water.
                town.Run(70);
                return () => town.Drifters[0].Navigator.PlaceAt(new(40, 0, 0));
            case "town_beauty":
                var house = town.Place("house", at: (9, 0), finished: true);
                Town.Override(house.Properties, "_beautyScore", 15);
                return town.Community.UpdateBeautyScore;
            default:
                town.HeartGrid.RequestStorageEnergy(town.HeartGrid.ReturnStorageEnergy() - 500);
                return () => town.HeartGrid.RequestStorageEnergy(1);
        }

        void Sail(float distance) => MovementEvent.DispatchMoved(world.TownheartWorldPosition, distance);

        LandmarkRescueable Waiting(string kind) =>
            town.Landmark(kind, (60, 0)).Action<LandmarkActionRescue>().Rescueables[0].Spot;
    }

    [Fact]
    public void A_town_without_an_engine_has_no_fear_of_lying_still()
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.Community.Engine = null;
        town.HeartGrid.RequestStorageEnergy(float.MaxValue);
        Assert.Equal(0, Points(town.Drifters[0], "energy_low"));
    }

    [Fact]
    public void A_newcomer_is_proud_of_a_liked_craft_at_once_and_glad_while_working_at_it()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 20, planks 20, rope 10", needs: true);
        var roofer = AgentDescriptor.CreateInstance(Assets.Get<DrifterAttributesEffect>("roofer"));
        var newcomer = (Agent)roofer.Spawn(Community.ReturnRandomCommunity()!, town.Drifters[0].Transform.Position);
        newcomer.Attributes.SetExpertise(DrifterAttributes.AttributeType.Construction, 5);
        newcomer.Navigator.PlaceAt(new(12, 0, 12));
        newcomer.Rescue(null, null);
        town.Drifters[0].Vitals.KillAgent();
        var liking = newcomer.Attributes.ReturnAffinityAmount(DrifterAttributes.AttributeType.Construction);
        Assert.Equal(2 * liking, Points(newcomer, "learnt_affinity"));
        var shelter = town.Place("shelter", at: (8, 0));
        town.RunUntil(() => Points(newcomer, "working_affinity"), reaches: 5 * liking);
        town.RunUntil(() => shelter.BuildPhase == BuildPhase.Finished && newcomer.Assignment is null);
        Assert.Equal(0, Points(newcomer, "working_affinity"));
    }

    [Fact]
    public void The_sheet_promises_joy_only_in_work_that_gives_it()
    {
        using var town = Town.Start(drifters: 1, needs: true);
        var drifter = town.Drifters[0];
        var sheet = drifter.Attributes;
        foreach (var effect in sheet.Effects.ToArray()) sheet.RemoveEffect(effect);
        foreach (var past in Assets.All<DrifterAttributesEffect>().Where(past => past.Assignment != AssignmentType.None))
        {
            sheet.AddEffect(past);
            var type = past.Modifiers[0].Type;
            var job = new Project(ProjectSettings.Instance.ImportProperties, town.Heart.SceneObject);
            job.AddAssignmentType(past.Assignment);
            drifter.Assignment = new(job, drifter, isIdleProject: false);
            var promise = DrifterAttributes.ReturnDetailedTooltipText(sheet, sheet.ReturnAttribute(type)!, type);
            var joy = Points(drifter, "working_affinity");
            Assert.Equal((past.Name, joy > 0), (past.Name, promise.Contains("while at it")));
            drifter.Assignment = null;
            sheet.RemoveEffect(past);
        }
    }

    [Fact]
    public void Morale_and_the_time_left_of_a_grief_outlast_loading()
    {
        using var town = Town.Start(needs: true);
        town.Drifters[2].Vitals.KillAgent();
        town.Run(100);
        var morale = town.Drifters[0].Morale.CurrentMoraleFloat;
        town.SaveAndLoad();
        var grief = town.Drifters[0].Morale.MoraleEffects.OfType<DrifterDiedMoraleEffect>().Single();
        Assert.Equal((true, 100), (grief.IsActive(), (int)MathF.Round(grief.CurrentTimer)));
        Assert.Equal(morale, town.Drifters[0].Morale.CurrentMoraleFloat, 0.1f);
    }

    [Theory]
    [InlineData("tomato", 12)]
    [InlineData("chowder", 8)]
    [InlineData("tinned_food", 2)]
    [InlineData("kelp_crisps", -5)]
    public void A_meal_counts_until_one_is_missed_and_loading_doesnt_bring_it_back(string food, int points)
    {
        using var town = Town.Start(drifters: 1, needs: true);
        town.Drifters[0].Vitals.Hunger.Diet.SetFavourite(Town.Kind("tomato"));
        town.Drifters[0].Vitals.ConsumeItem(new(Town.Kind(food)));
        Assert.Equal(points, AfterLoading());
        AgentEvent.Dispatch(GameEventType.AgentAteNoFood, town.Drifters[0]);
        Assert.Equal(0, AfterLoading());

        int AfterLoading()
        {
            town.SaveAndLoad();
            return Points(town.Drifters[0], "good_meal") + Points(town.Drifters[0], "poor_meal");
        }
    }

    [Fact]
    public void Bilge_breath_troubles_all_until_the_patient_lies_in_the_sick_bay()
    {
        using var town = Town.Start(drifters: 2, stock: "tonic 1", needs: true);
        town.Drifters[0].Vitals.Pollution.AssignDisease(Assets.Get<Disease>("bilge_breath"));
        town.RunUntil(() => Points(town.Drifters[1], "foul_air"), reaches: -4, 1);
        var pod = town.Place("sick_bay", at: (7, 0), finished: true).Get<MedPod>()!;
        town.RunUntil(() => Points(town.Drifters[1], "foul_air"), reaches: 0);
        Assert.Equal(town.Drifters[0], pod.OccupyingPatient);
    }
}

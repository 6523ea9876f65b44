/*
 * Tests how a quest's variables find or create their places, people and tiles, and what becomes of
 * the quest when such a place is lost or its time runs out. Most tests hand Start the variables as
 * text, which become part of a quest called "job"; they begin that quest and read the variables by
 * id through Value. Reading is itself part of what is tested, since a read may add something to
 * the world, so the order of reads, counts and saves matters.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class QuestVariableTests
{
    /// <summary>
    /// The doubled dollar sign makes single braces literal, so that only the double-braced names
    /// are filled in. The default objective waits for a launch that no test here brings about,
    /// which keeps the quest open while its variables are examined.
    /// </summary>
    static Town Start(string variables, string objective = "GameEventObjective, gameEventType: LaunchedSpaceship") =>
        Town.Start(drifters: 1, world: "story_world", content: $$"""
            DialogueTreeProperties quiet: { script: { aside: [Nothing to add.] } }
            QuestProperties job:
              dialogueTree: quiet
              variables: [{{variables}}]
              objectives: { groups: [[0]], list: [{ kind: {{objective}} }] }
            """);

    static World World => GameManager.WorldManager!.World!;

    /// <summary>
    /// The quest is looked up at every call, so this also reads the loaded quest after a save and
    /// load. The type chooses which side of one variable is wanted: the castaway of id 1 can be
    /// read as a person or as a landmark.
    /// </summary>
    static T? Value<T>(int id = 1) where T : class => Town.FindQuest("job")!.GetVariableValue<T>(id);

    [Fact]
    public void A_castaway_is_placed_at_the_first_read_and_only_once_however_often_the_game_is_loaded()
    {
        using var town = Start("{ id: 1, kind: RescueLandmarkVariable, actorProfile: otto }");
        // Counts are compared with each other and not with a fixed number, since the world may
        // hold other landmarks with somebody to rescue.
        int Placed() =>
            town.Landmarks.Count(
                place => place.Enabled && place.LandmarkBehaviour!.ReturnHasLandmarkActionReference<LandmarkActionRescue>());
        town.Begin("job");
        var before = Placed();
        // Asking for the person, or for a type that the variable can't give, must leave the count
        // of places unchanged. Only then is the landmark itself read.
        Assert.Equal("Otto Finch", Value<AgentDescriptor>()!.Name);
        Assert.Null(Value<Buildable>());
        Assert.Equal(before, Placed());

        var position = Value<LandmarkSpawner>()!.WorldPosition;
        var after = Placed();
        // The second save is made before anything has read the variable again.
        town.SaveAndLoad();
        town.SaveAndLoad();
        Assert.Equal(position, Value<LandmarkSpawner>()!.WorldPosition);
        Assert.Equal(after, Placed());
    }

    [Fact]
    public void Saving_during_the_acceptance_talk_places_nothing()
    {
        using var town = Town.Start(drifters: 1, world: "story_world");
        town.Begin("the_occupier");
        town.Run(0.2f);
        town.Save();
        Assert.False(World.HasEndTile);
    }

    [Fact]
    public void The_quest_fails_when_the_place_of_an_open_objective_leaves_the_world()
    {
        using var town = Start("{ id: 1, kind: LandmarkVariable, landmark: OldChurch_StartTile }",
            "MoveTownToLandmarkObjective, mode: LandmarkVariable, landmarkVariable: 1, alwaysStartFalse: true");
        // The tile is kept from the start, because the loop below needs to see it become inactive
        // while the town sails away from it.
        var home = town.Landmark("OldChurch_StartTile", (400, 0)).WorldTile!;
        var quest = town.Begin("job");
        // The limit of 40 legs keeps a tile that never leaves from hanging the test; the state
        // asserted after the loop would then be wrong and show it.
        for (var i = 0; i < 40 && home.IsActive; i++)
        {
            Assert.Equal(Quest.State.Started, quest.QuestState);
            town.SailEast(1000);
        }
        Assert.Equal(Quest.State.Failed, quest.QuestState);
        Assert.False(StoryManager.HasAnyActiveQuest());
    }

    [Fact]
    public void A_lookout_behind_the_town_counts_only_in_the_towns_own_region()
    {
        using var town = Start(
            "{ id: 1, kind: ScoutingLandmarkVariable, mode: SpecificLandmark, specificLandmark: OldChurch_StartTile }");
        var church = town.Landmark("OldChurch_StartTile", (100, 0));
        var quest = town.Begin("job");
        Assert.Same(church, Value<LandmarkSpawner>());

        // The first quest is put away and a new one made from the same properties below, so that
        // its variable has to search again instead of returning the church already found.
        quest.Uninitialize();
        // Sails on while the church is still ahead, and after that while the town is still in the
        // church's region. Both must be over before the church may no longer count.
        while (town.Position.X < church.WorldPosition.X
            || WorldManager.TryReturnCurrentRegion(out var here) && here == church.Region)
            town.SailEast(200);
        Assert.Null(new Quest(quest.Properties).GetVariableValue<LandmarkSpawner>(1));
    }

    [Fact]
    public void A_patch_and_a_tile_are_added_once_and_found_again_after_a_load()
    {
        using var town = Start("{ id: 1, kind: POIVariable, poiProperties: dropped_stores, distanceX: 600 }, "
            + "{ id: 2, kind: WorldTileVariable, tileProvider: tiles_end }");
        Assert.True(Assets.Get<QuestProperties>("job").AreVariableConditionsMet());
        town.Begin("job");
        // These reads add the patch and the tile. The same reads after the load must give the same
        // position and index, and the single end tile shows that no second one was added.
        var (patch, tile) = (Value<PointOfInterestSpawner>()!.WorldPosition, Value<WorldTile>(2)!.Index);
        town.SaveAndLoad();
        Assert.Equal((patch, tile), (Value<PointOfInterestSpawner>()!.WorldPosition, Value<WorldTile>(2)!.Index));
        Assert.Single(World.Tiles, each => each.IsEndTile);
    }

    /// <summary>
    /// With the patch 600 ahead at first, sailing 1500 leaves it about 900 astern, where it is
    /// taken up again; sailing 4000 leaves it about 3400 astern, and a new one is laid.
    /// </summary>
    [Theory]
    [InlineData(1500, true)]
    [InlineData(4000, false)]
    public void A_second_try_takes_up_the_old_patch_only_while_it_is_within_a_callers_range(float sailed, bool isSame)
    {
        using var town = Start("{ id: 1, kind: POIVariable, poiProperties: dropped_stores, distanceX: 600 }");
        var first = town.Begin("job");
        var old = Value<PointOfInterestSpawner>()!;
        first.SetFailed();
        town.Shift(sailed);

        town.Begin("job");
        var patch = Value<PointOfInterestSpawner>()!;
        // The old patch stays in the world in both cases, although its quest has failed.
        Assert.Contains(old, World.AllPointsOfInterest);
        Assert.Equal((isSame, !isSame), (patch == old, patch.WorldPosition.X > town.Position.X));
    }

    /// <summary>
    /// The count is what the store holds in the end: 1 when the equipment is given, still 1 and not
    /// 2 when it was there already, and 0 when a radio stands.
    /// </summary>
    [Theory]
    [InlineData("", false, 1)]
    [InlineData("circuits 1", false, 1)]
    [InlineData("", true, 0)]
    public void A_town_with_the_technician_gets_the_radios_equipment_unless_it_has_that_or_a_radio(string stock,
        bool hasRadio, int count)
    {
        using var town = Town.Start(drifters: 1, stock: stock);
        var (fix, ida) = (new RadioEquipmentMissingFix(), Assets.Get<AgentProfile>("ida"));
        Town.Override(fix, "_radioTechnician", ida);
        Town.Override(fix, "_radioTower", Town.Definition("radio_station"));
        Town.Override(fix, "_radioEquipment", Town.Kind("circuits"));
        if (hasRadio) town.Place("radio_station", (9, 0), finished: true);
        GameManager.AgentManager!.SpawnStartingAgent(ida.GetDescriptor());
        town.Run(0.2f);
        // A town without any store waits for the next load.
        var stores = town.Community.Storages.ToList();
        // The list is copied before it is emptied, so that the same stores can be put back. The
        // first Apply finds no store and must not use up the fix, or the second would give nothing
        // and the first case would end with 0.
        town.Community.Storages.Clear();
        fix.Apply();
        town.Community.Storages.AddRange(stores);
        fix.Apply();
        Assert.Equal(count, town.Stock("circuits", town.Heart));
    }

    [Fact]
    public void A_triangulated_patch_lies_amid_its_landmarks()
    {
        using var town = Start("{ id: 1, kind: POIVariable, poiProperties: dropped_stores, spawnMode: Triangulation, "
            + "radius: 100, landmarks: [capsule, weather_mast] }");
        var (first, second) = (town.Landmark("capsule", (1000, 600)), town.Landmark("weather_mast", (2000, -600)));
        town.Begin("job");
        // The middle of (1000, 600) and (2000, -600) is (1500, 0), and the patch may lie up to the
        // radius of 100 from there.
        Assert.True(
            Value<PointOfInterestSpawner>()!.WorldPosition.IsInRange((first.WorldPosition + second.WorldPosition) / 2, 100));
    }

    [Theory]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void A_place_on_a_certain_kind_of_tile_brings_a_new_tile_unless_an_old_one_may_serve(bool mayServe, int added)
    {
        var flag = mayServe ? "true" : "false";
        var picker = $$"""
            { kind: WorldTileLandmarkPicker.WorldTilePickerSettings, tileProvider: way_east, tryExistingTile: {{flag}} }
            """;
        using var town = Start($"{{ id: 1, kind: LandmarkVariable, landmark: capsule, spawnSettings: {picker} }}");
        // A fitting tile is added beforehand, synchronously, so that it is already among the tiles
        // counted next.
        World.AddNextTile(Assets.Get<WorldTileProviderBase>("way_east").GetNextWorldTile(World)!, synchronous: true);
        var before = World.Tiles.Count;
        town.Begin("job");
        var place = Value<LandmarkSpawner>()!;
        // The place is on the last tile in both cases: on the one added above if that may serve,
        // otherwise on a further one, which raises the count by 1.
        Assert.Equal((before + added, World.Tiles[^1]), (World.Tiles.Count, place.WorldTile));
    }

    [Fact]
    public void The_card_counts_an_objectives_days_down_across_a_load_and_then_the_quest_fails()
    {
        using var town = Start("", "GameEventObjective, gameEventType: LaunchedSpaceship, daysTimeLimit: 2");
        var quest = town.Begin("job");
        // Goes through the characters '2' and '1', the days that the card must show before each
        // change of day. The second NextDay uses up the limit.
        foreach (var days in "21")
        {
            town.Run(1);
            Assert.Contains(days, Scenes.FindAll<QuestTimerHandler>().Single().Get<Label>()!.Text);
            town.SaveAndLoad();
            // Looked up again after the load, so that the state asserted at the end is that of the
            // loaded quest.
            quest = Town.FindQuest("job")!;
            GameManager.TimeManager!.NextDay();
        }
        Assert.Equal(Quest.State.Failed, quest.QuestState);
        Assert.Empty(Scenes.FindAll<QuestTimerHandler>());
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// <c>late.wv</c> is a town as players have it on their disks.
/// It is never made anew: a version that can't load it would lose theirs.
/// </summary>
public class LateSaveTests
{
    public static readonly string Save = Path.Combine(AppContext.BaseDirectory, "game/play/late.wv");

    [Fact]
    public void It_loads_whole_and_plays_on()
    {
        using var voyage = new Voyage(new(From: Save));
        var town = Community.PlayerCommunity!;
        Assert.Equal((56, 26, 137), (AutomaticPlayer.Day, town.Agents.Count, town.Buildables.Count));
        for (var turns = 0; turns < 5; turns++) voyage.Player.TakeTurn();
        voyage.Audit();
        Assert.Empty(voyage.Errors);
    }

    /// <summary>In the window a worker writes it while play goes on; headless it is written at once.</summary>
    [Fact]
    public void What_happens_while_a_save_is_written_is_not_in_it()
    {
        using var voyage = new Voyage(new(From: Save));
        Assert.True(GameManager.PersistenceManager!.TryGetWorldPersistentData(out var record));
        var captured = PersistenceLifeCycle.Serialize(record);
        for (var turns = 0; turns < 5; turns++) voyage.Player.TakeTurn();
        Assert.Equal(captured, record.Serialize());
    }

    /// <summary>
    /// Version 1.1 remembered the half-done batches and the cut cables of what was being taken down: all here but the heart.
    /// </summary>
    [Fact]
    public void What_an_older_version_had_called_off_is_gone_and_the_buildings_can_still_be_kept()
    {
        using var town = Town.Start();
        town.Save();
        town.Load(File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "game/play/called_off.wv")));
        town.AssertBooksAreRight();
        foreach (var building in town.Community.Buildables.ToArray()) building.CancelDeconstruction();
        town.RunUntil(() => town.Community.Buildables.TrueForAll(building => building.IsActive), 300);
        town.Run(0.2f);
        Assert.Equal(["no_cable"], town.Buildings("battery_bank")[0].Alerts().Select(alert => alert.Name));
    }

    [Fact]
    public void While_time_stands_still_nothing_stirs_its_stock()
    {
        using var voyage = new Voyage(new(From: Save));
        GameSpeedManager.ToggleGameSpeedZero();
        voyage.Game.Run(0.5f);
        var news = 0;
        GameEventDispatcher.AddListener(GameEventType.CommunityInventoryUpdated, _ => news++);
        voyage.Game.Run(0.5f);
        Assert.Equal(0, news);
    }

    [Fact]
    public void With_right_hashes_and_an_impossible_value_it_is_refused_or_sound()
    {
        const string bundles = "PointOfInterestSpawner.PersistentData._compositedItems";
        using var trial = new SaveTrial(Save);
        var save = new SaveMutator(File.ReadAllBytes(Save));
        (bool IsRefused, byte[] File)[] cases =
        [
            (true, save.With<int>($"{bundles}[].Count", _ => 700_000_000)),
            (true, save.With<float>("BuildablePersistentData.Position.X", _ => float.MaxValue)),
            (true, save.With<float>("BuildablePersistentData.OutlinePositions[].Z", _ => 1e9f)),
            (true, save.With<float>("GameWorldPersistentData._townheartRotation.Y", _ => 7)),
            (true, save.With<WorldTilePersistentData[]>("GameWorldPersistentData._tiles", _ => [])),
            (false, save.With<int>("BuildablePersistentData.CommunityIndex", _ => 0)),
            (false, save.With<float>("WorldPersistentData.DistanceTravelled", _ => float.NegativeInfinity)),
            (false, save.With<float>("EnergyStoragePersistentData.EnergyAmount", _ => -1)),
            (false, save.With<int>("DrifterAttributes.PersistentData.Level", _ => -1)),
            (false, save.With<bool>("ItemPersistentData.IsReserved", _ => true)),
            (false, save.With<float>("CommunityResearchPersistentdata.UnspentExperience", _ => float.MaxValue)),
            (false, save.With<int>("SubInventoryPersistentData.IncomingItems[]", _ => 0)),
            (true, save.With<float>("AgentPersistentData.Position.Z", _ => float.MaxValue)),
            (true, save.With<float>("SegmentPersistentData.ScaledLength", _ => 5000)),
            (true, save.With<int>("ProjectAssignmentPersistentData.TaskIndex", _ => 34)),
            (false, save.With<Quaternion>("GameWorldPersistentData._townheartRotation", _ => default)),
            (false, save.With<int>("EnergyGridConnectorPersistentData._energyLinks[].PersistentIndex", _ => 0)),
            (false, save.With<float>("Morale.PersistentData.CurrentMoraleFloat", _ => float.NaN)),
            (false, save.With<CountedItemPersistentData[]>(bundles, kinds => [.. kinds, kinds[0]])),
            (false, save.With<Vector2>("WorldMapFogOfWar.PersistentData._bounds.<Min>k__BackingField", _ => new(float.MaxValue))),
            (false, save.With<int>("WorldMapFogOfWar.PersistentData._gridWidth", _ => int.MaxValue)),
            (false, save.With("ProjectPersistentData.Vital", VitalType.Thirst, VitalType.None)),
            (false, save.With<ActorDescriptorPersistentData?>("WorldPersistentData.ActorDescriptors", _ => null)),
        ];
        Assert.All(cases, one => Assert.Equivalent((one.IsRefused, new List<string>()), trial.Try(one.File), strict: true));
    }
}

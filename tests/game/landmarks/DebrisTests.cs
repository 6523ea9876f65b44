using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DebrisTests
{
    static PointOfInterestSpawner OnlyPatch => GameManager.WorldManager!.World!.AllPointsOfInterest.Single();

    /// <summary>So far from where the town began.</summary>
    internal static void Sail(Vector3 way, float heading = 0)
    {
        var world = GameManager.WorldManager!.World!;
        MovementEvent.DispatchTownheartMove(world.TownheartWorldPosition, world.Tiles[0].StartPosition + way,
            world.TownheartRotation, Angles.FromEuler(0, heading, 0), way.Length());
    }

    static string Contents(PointOfInterestSpawner patch)
    {
        var auditor = new InventoryAuditor();
        patch.CountItems(auditor);
        return string.Join(", ",
            auditor.ReturnNonZeroCountedItems().Select(kind => $"{kind.ItemProperties} {kind.UnreservedCount}"));
    }

    static List<string> Pieces(Town town) =>
    [
        .. town.Debris.Select(piece =>
            $"{piece.Name} {piece.ReturnCompositionProgress():F2} at {piece.Position.X:F1} {piece.Position.Z:F1}").Order(),
    ];

    /// <summary>One item of each piece: the single ones go, the bundles are broached.</summary>
    static void Nibble(Town town, int pieces)
    {
        foreach (var piece in town.Debris.Take(pieces)) piece.Inventory.TakeItem(piece.Inventory.ReturnAllItems()[0]);
        town.Run(0.1f);
    }

    [Fact]
    public void What_is_left_of_a_patch_lies_where_it_lay_after_loading_and_after_sailing_away_and_back()
    {
        using var town = Town.Start(drifters: 1);
        Sail(new(100, 0, 50), heading: 40);
        town.Patch("net_tangle", (60, 20));
        var whole = town.Debris.Count;
        Nibble(town, 12);
        var left = Pieces(town);
        Assert.InRange(left.Count, 1, whole - 1);

        town.SaveAndLoad();
        Assert.Equal(left, Pieces(town));

        Sail(new(800, 0, 0));
        Assert.Equal((ISpawnerState.NonInteractable, 0), (OnlyPatch.State, town.Debris.Count));
        Assert.Equal(left.Count, OnlyPatch.RootTransform!.SceneObject.GetAllInChildren<NonInteractableWrackle>().Count);
        Sail(new(2000, 0, 0));
        Assert.Empty(Scenes.FindAll<WrackleBehaviour>());
        Sail(new(100, 0, 50), heading: 40);
        Assert.Equal(left, Pieces(town));
    }

    [Fact]
    public void While_a_talk_holds_time_debris_is_seen_to_ride_the_waves_but_stays_where_it_is()
    {
        using var town = Town.Start(drifters: 1);
        var piece = town.Float("driftwood 3", (30, 10));
        var look = piece.VisualPrefab.Transform;
        town.Run(2);
        var (place, heights) = (piece.Position, new List<float>());
        GameSpeedManager.Pause();
        for (var frame = 0; frame < 600; frame++)
        {
            town.Game.Step();
            heights.Add(look.Position.Y);
            Assert.Equal(Waves.ShownHeightAt(place.X, place.Z), look.Position.Y, 0.05f);
            Assert.Equal(place, piece.Position);
        }
        Assert.True(heights.Max() - heights.Min() > 0.1f, "It doesn't bob");

        GameSpeedManager.Unpause();
        town.Run(20);
        Assert.Equal(piece.Position, look.Position);
    }

    [Fact]
    public void A_patch_that_is_saved_out_of_reach_keeps_every_item_of_its_broached_bundles()
    {
        using var town = Town.Start(drifters: 1);
        town.Patch("net_tangle", (60, 20));
        // What one save has counted must not be what the next one writes.
        Sail(new(2000, 0, 0));
        town.Save();
        Sail(Vector3.Zero);
        Nibble(town, 12);
        var contents = Contents(OnlyPatch);
        Sail(new(2000, 0, 0));

        town.SaveAndLoad();
        Sail(Vector3.Zero);

        Assert.Equal(contents, Contents(OnlyPatch));
        Assert.Equal(OnlyPatch.ReturnSpawnerCount(), town.Debris.Count);
    }

    [Fact]
    public void The_object_of_a_salvaged_piece_serves_another_without_harming_it()
    {
        using var town = Town.Start(drifters: 1);
        var first = town.Patch("herring_shoal", (60, 0));
        var objects = town.Debris.ToList();
        while (town.Debris.Count > 0) Nibble(town, 99);
        Assert.Equal(0, first.ReturnSpawnerCount());

        var second = town.Patch("herring_shoal", (-60, 0));
        var (count, contents) = (second.ReturnSpawnerCount(), Contents(second));
        Sail(new(5, 0, 0));
        town.Run(0.1f);

        Assert.Contains(town.Debris, objects.Contains);
        Assert.Equal((count, contents), (town.Debris.Count, Contents(second)));
        Assert.All(town.Debris, piece => Assert.True(piece.Position.X < 0));
    }

    [Theory]
    [InlineData("includeAllGuaranteedItems: true, fixedItemCount: 2", "kelp oil rope")]
    [InlineData("includeAllGuaranteedItems: true, fixedItemCount: 5", "kelp oil rope scrap scrap")]
    [InlineData("fixedItemCount: 3", "kelp scrap scrap")]
    public void Guaranteed_kinds_come_first_and_count_towards_the_amount(string rule, string drawn)
    {
        using var town = Town.Start(drifters: 1, content: $$"""
            PointOfInterestProperties test_patch:
              { randomItemAmount: false, {{rule}}, wrackleItems: [oil 0 true, scrap 9, rope 0 true, kelp 5 true, copper 0] }
            """);
        using var kinds = Assets.Get<PointOfInterestProperties>("test_patch").ReturnItems();
        Assert.Equal(drawn, string.Join(' ', kinds.Select(kind => kind.Name)));
    }

    [Fact]
    public void A_piece_with_a_body_floats_and_is_fished_like_any_other()
    {
        using var town = Town.Start(drifters: 1, content: """
            Template rocking:
              PhysicsWrackle: { nonInteractablePrefab: distant_wrackle, inventory: /, target: /, physicsController: / }
              PhysicsController: {}
              BoxCollider: {}
              WrackleInventory: {}
              Target: { targetGraphType: WaterSurface }
            """);
        var look = Town.Kind("driftwood").WrackleProperties!;
        look.WracklePrefab = Assets.Get<Template>("rocking").Root.Get<PhysicsWrackle>()!;
        look.PhysicsProperties = Assets.Get<PhysicsProperties>("debris_physics");
        var piece = Assert.IsType<PhysicsWrackle>(town.Float("driftwood 2", (30, 0)));
        town.Run(10);
        Assert.InRange(piece.Position.Y, -1, 1);

        town.Mark((30, 0));
        town.RunUntil(() => town.Stock("driftwood"), reaches: 2);
    }

    [Theory]
    [InlineData("driftwood 1", true, Spawnable.EventType.Unloaded)]
    [InlineData("driftwood 1", false, Spawnable.EventType.OutOfRange)]
    [InlineData(null, true, Spawnable.EventType.Salvaged)]
    [InlineData(null, false, Spawnable.EventType.OutOfRange)]
    public void A_spawnable_says_why_it_went_and_only_a_sign_goes_by_itself(string? items, bool isNear, Spawnable.EventType why)
    {
        using var town = Town.Start(drifters: 0);
        var spawnable = new SceneObject("Spawnable").Add<Spawnable>();
        spawnable.Initialize(items is null ? null : town.Float(items, (30, 0)), _ => isNear);
        List<Spawnable.EventType> heard = [];
        spawnable.Gone.Add((_, reason) => heard.Add(reason));
        town.Run(0.2f);
        Assert.Equal(items is not null || isNear, spawnable.Exists());

        spawnable.OrNull()?.SceneObject.Destroy();
        town.Run(0.1f);
        Assert.Equal([why], heard);
    }

    [Fact]
    public void Scenery_that_the_world_has_carried_past_the_town_comes_round_again()
    {
        using var town = Town.Start(drifters: 0);
        var scenery = new SceneObject("Scenery").Add<POIRelocator>().Transform;
        scenery.Position = new(7, 0, 490);
        town.Run(0.2f);
        GameManager.WorldManager!.WorldParent.Position += new Vector3(0, 0, 20);
        town.Run(0.2f);
        Assert.Equal(new(7, 0, -500), scenery.Position);
    }
}

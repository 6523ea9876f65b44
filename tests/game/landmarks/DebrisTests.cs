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
    public void A_patch_that_is_saved_out_of_reach_keeps_every_item_of_its_broached_bundles()
    {
        using var town = Town.Start(drifters: 1);
        town.Patch("net_tangle", (60, 20));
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
}

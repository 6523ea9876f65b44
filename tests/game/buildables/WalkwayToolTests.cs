using System.Numerics;
using WrackleGame;
using static Wrackle.Tests.BuildingHands;

namespace Wrackle.Tests;

public sealed class WalkwayToolTests : IDisposable
{
    readonly Town _town = Town.Start(drifters: 2, stock: "driftwood 30");
    readonly BuildingHands _hands;

    public WalkwayToolTests() => _hands = new(_town);

    public void Dispose() => _town.Dispose();

    [Theory]
    [InlineData(5, 8.5f, 0, 6, "walkway_6")]
    [InlineData(30, 8.5f, 30, 6, "walkway_6")]
    [InlineData(-80, 6.5f, -45, 4, "walkway_4")]
    [InlineData(0, 40, 0, 8, "walkway_8")]
    [InlineData(0, 0.2f, 0, 2, "walkway_4")]
    public void A_line_from_the_hearts_edge_is_held_within_its_angles_and_lengths(
        float aimedDegrees, float aimedLength, float degrees, float length, string kind)
    {
        var aim = Vector3.Transform(new(0, 0, aimedLength), Angles.FromEuler(0, aimedDegrees, 0));
        var walkway = _hands.Lay((1.2f, 5), (1 + aim.X, 4 + aim.Z));

        var way = Vector3.Transform(Vector3.UnitZ, Angles.FromEuler(0, degrees, 0));
        AssertAt(1, 4, walkway.StartPosition);
        AssertAt(1 + way.X * length, 4 + way.Z * length, walkway.EndPosition);
        AssertAt(1 + way.X * (length + 1), 4 + way.Z * (length + 1),
            Assert.Single(_town.Buildings("pontoon")).Transform.Position);
        Assert.Equal(kind, walkway.Buildable.Properties.AssetName);
    }

    [Fact]
    public void A_line_can_be_drawn_in_one_stroke()
    {
        _hands.Take("walkway");
        _hands.Point(1.2f, 5);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, true, Mouse.Position));
        _town.Run(0.1f);
        _hands.Point(1.2f, 8);
        _hands.Point(1.2f, 10.5f);
        Devices.Post(new MouseButtonEvent(MouseButton.Left, false, Mouse.Position));
        _town.Run(0.1f);

        AssertAt(1, 4, Assert.Single(_town.Community.WalkwaySegments).StartPosition);
        AssertAt(1, 8, _town.Community.WalkwaySegments[0].EndPosition);
        Assert.Equal(LineConstructionCursorProperties.Iteration.StartPreview, Line.Step);
    }

    [Fact]
    public void A_line_that_ends_over_a_panel_is_red_since_no_click_would_lay_it()
    {
        _hands.Take("walkway");
        _hands.Click(1.2f, 5);
        _town.Game.Click(Scenes.FindFirst<GameSpeedToggle>()!.Get<Toggle>()!);
        Assert.Equal((true, false), (Line.SegmentPreview!.IsValid, Line.SegmentPreview.LooksValid));
        Assert.Empty(_town.Community.WalkwaySegments);
        _hands.Point(1.2f, 10.5f);
        Assert.True(Line.SegmentPreview.LooksValid);
    }

    [Fact]
    public void A_line_that_ends_on_a_pontoon_gets_none_of_its_own_and_drifters_walk_the_ring()
    {
        _hands.Lay((-3, 5), (-3, 12.5f));
        _hands.Lay((4, 5), (4, 12.5f));
        var bridge = _hands.Lay((-1.5f, 11), (4.2f, 11.3f));
        var pontoons = _town.Buildings("pontoon");
        Assert.Equal(pontoons, [bridge.StartHookable!.Buildable, bridge.EndHookable!.Buildable]);
        AssertAt(-2, 11, bridge.StartPosition);
        AssertAt(3, 11, bridge.EndPosition);

        _town.RunUntil(() => _town.Community.WalkwaySegments.TrueForAll(walkway => !walkway.Buildable.IsInConstruction()));
        _town.RunUntil(() => _town.Drifters[0].Navigator is { Terrain: Navigator.TerrainType.Construction, Path: null });
        var walker = _town.Drifters[0].Navigator;
        walker.StartNavigation(bridge.Construction.Target);
        _town.RunUntil(() => walker.State == NavigatorState.Idling || walker.Terrain != Navigator.TerrainType.Construction);
        Assert.True(walker.IsInRange(bridge.Construction.Target));
        Assert.Equal(Navigator.TerrainType.Construction, walker.Terrain);
    }

    [Fact]
    public void A_click_on_a_pontoon_begins_a_line_there_though_the_pointer_is_nearest_to_its_own_walkway()
    {
        var first = _hands.Lay((0, 5), (0, 10.5f));
        var (x, z) = (first.EndPosition.X, first.EndPosition.Z + 0.2f);
        var second = _hands.Lay((x, z), (x + 9, z));

        Assert.NotSame(first, second);
        Assert.Same(first.EndHookable, second.StartHookable);
    }

    [Fact]
    public void A_line_leads_out_from_wherever_its_start_is_green_also_beside_a_building_that_covers_half_a_pontoons_side()
    {
        var first = _hands.Lay((0, 5), (0, 10.5f));
        var (x, z) = (first.EndPosition.X, first.EndPosition.Z + 1);
        _hands.Lay((x, z), (x + 9, z));
        var pontoon = _town.Community.WalkwaySegments[^1].EndHookable!.Transform.Position;
        _hands.Lay((pontoon.X, pontoon.Z), (pontoon.X + 9, pontoon.Z));
        _town.Place("crate_stack", at: (pontoon.X - 2, pontoon.Z + 3), finished: true);

        var starts = 0;
        for (var aside = -1f; aside < 7; aside += 0.25f)
        {
            _hands.Point(pontoon.X + aside, pontoon.Z + 2);
            if (Line.StartPreview is not { IsValid: true } start) continue;
            starts++;
            var outside = start.Transform.Position - start.Hook!.Forward * 6;
            _hands.Click(pontoon.X + aside, pontoon.Z + 2);
            _hands.Point(outside.X, outside.Z);
            Assert.True(Line.SegmentPreview!.IsValid, $"{aside} beside the pontoon");
            _hands.Press(MouseButton.Right);
        }
        Assert.True(starts > 20);
    }

    [Fact]
    public void A_line_that_runs_into_a_walkway_at_a_flat_angle_is_not_refused_for_the_heart_behind_it()
    {
        _town.Walkway(_town.Heart, (-3, 4), (-7, 8.5f), finished: true);
        var second = _hands.Lay((-6, 4), (-9.5f, 5.5f));
        Assert.Null(BuildablePreviewTooltip.Instance!.Reason);
        Assert.Equal((2, _town.Heart), (_town.Community.WalkwaySegments.Count, second.StartHookable!.Buildable));
    }

    [Fact]
    public void With_the_keep_building_key_the_next_line_starts_on_the_new_pontoon_also_while_time_stands()
    {
        GameSpeedManager.ToggleGameSpeedZero();
        _hands.Hold(Key.LeftShift);
        var first = _hands.Lay((0, 5), (0, 10.5f));
        _hands.Click(9.5f, 9.4f);

        var second = _town.Community.WalkwaySegments[^1];
        Assert.Same(first.EndHookable, second.StartHookable);
        AssertAt(1, 9, second.StartPosition);
        AssertAt(7, 9, second.EndPosition);
        Assert.Equal(LineConstructionCursorProperties.Iteration.LinePreview, Line.Step);
    }

    [Fact]
    public void A_line_through_a_building_is_red_and_cancelling_goes_back_one_step_at_a_time()
    {
        _town.Place("crate_stack", at: (3, 6), finished: true);
        _hands.Take("walkway");
        _hands.Click(-1, 5);
        _hands.Click(6, 11);
        Assert.False(Line.SegmentPreview!.IsValid);
        Assert.Empty(_town.Community.WalkwaySegments);

        _hands.Press(MouseButton.Right);
        Assert.Null(Line.SegmentPreview);
        _hands.Press(MouseButton.Right);
        Assert.Null(Tool);
        Assert.DoesNotContain(Scenes.Active.Roots, root => root.Exists() && root.Name == "Buildable Preview");
    }
}

using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The dock at the right must not cover what it tells about.</summary>
public sealed class FreeViewTests
{
    static CameraController View => CameraController.Instance!;

    static Rect Dock => Scenes.FindFirst<DockFoot>()!.Get<PanelContainer>()!.OpenPanel!.RectTransform.ScreenRect;

    static float ScreenX(SceneObject target) => CameraController.MainCamera!.WorldToScreen(target.Transform.Position).X;

    static void Select(SceneObject target, ObjectType type) => Selector.Select(target, type, playSelectionSound: false);

    [Fact]
    public void A_landmark_that_one_flies_to_stands_in_the_middle_of_what_its_panel_leaves_free()
    {
        using var town = Town.Start();
        var wreck = town.Landmark("ship_wreck", (70, 20)).Behaviour().Landmark!.SceneObject;
        Select(wreck, ObjectType.Landmark);
        town.Run(0.5f);
        View.CenterOnTransform(wreck.Transform, 0.3f, CameraController.TargetFocusOrientationType.FaceTarget);
        town.Run(2);
        Assert.Equal(Dock.X / 2, ScreenX(wreck), 12f);

        Selector.DeselectAll();
        town.Run(2);
        Assert.Equal(Screen.Size.X / 2, ScreenX(wreck), 2f);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_town_stands_still_when_a_tool_takes_the_place_of_the_panel_it_was_taken_from(bool isFollowed)
    {
        using var town = Town.Start();
        var wheel = town.Place("treadwheel", at: (0, 14), finished: true);
        Select(wheel.SceneObject, ObjectType.Buildable);
        town.Run(0.5f);
        if (isFollowed) View.Lock(wheel.SceneObject, 0.3f);
        else View.CenterOnTransform(wheel.Transform, 0.3f, CameraController.TargetFocusOrientationType.CameraRotation);
        town.Run(2);
        var before = ScreenX(wheel.SceneObject);
        Assert.Equal(Dock.X / 2, before, 12f);

        Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(wheel.GetInChildren<EnergyGridConnector>()!);
        town.Run(2);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        Assert.Equal(before, ScreenX(wheel.SceneObject), 2f);
        GameManager.CursorManager!.Deactivate(cancelled: true);
        town.Run(2);
        Assert.Equal(before, ScreenX(wheel.SceneObject), 2f);
    }

    [Theory]
    [InlineData(1100, true)]
    [InlineData(400, false)]
    public void What_is_selected_under_its_own_panel_comes_out_until_that_closes_and_the_view_stays_for_all_else(
        float x, bool moves)
    {
        using var town = Town.Start();
        var house = town.Place("house", at: (0, 14), finished: true).SceneObject;
        var view = View.Transform;
        view.Position = house.Transform.Position.Leveled();
        town.Run(0.5f);
        for (var i = 0; i < 8; i++)
        {
            view.Position += view.Right * ((ScreenX(house) - x) * 0.03f);
            town.Run(0.1f);
        }
        var before = ScreenX(house);
        Select(house, ObjectType.Buildable);
        town.Run(2);
        Assert.Equal(moves, MathF.Abs(ScreenX(house) - before) > 1);
        Assert.True(ScreenX(house) < Dock.X);
        Selector.DeselectAll();
        town.Run(2);
        Assert.Equal(before, ScreenX(house), 2f);
    }

    [Theory]
    [InlineData(Key.D)]
    [InlineData(Key.Home)]
    public void The_view_that_the_player_has_moved_since_is_his_when_the_panel_closes(Key key)
    {
        using var town = Town.Start();
        var house = town.Place("house", at: (0, 14), finished: true).SceneObject;
        View.Transform.Position = house.Transform.Position.Leveled() - View.Transform.Right * 12;
        town.Run(0.5f);
        Select(house, ObjectType.Buildable);
        town.Run(2);
        Assert.True(ScreenX(house) < Dock.X);
        town.Game.Tap(key);
        town.Run(2);
        var chosen = View.Transform.Position;
        Selector.DeselectAll();
        town.Run(2);
        Assert.Equal(chosen, View.Transform.Position);
    }
}

using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The dock at the right must not cover what it tells about.</summary>
public sealed class FreeViewTests
{
    static CameraController View => CameraController.Instance!;

    static Rect Dock => Scenes.FindAll<PanelContainer>().Single(open => open.Name == "Dock").OpenPanel!.RectTransform.ScreenRect;

    static float ScreenX(SceneObject target) => CameraController.MainCamera!.WorldToScreen(target.Transform.Position).X;

    static void Select(SceneObject target, ObjectType type) => Selector.Select(target, type, playSelectionSound: false);

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_one_follows_or_flies_to_stands_in_the_middle_of_what_its_panel_leaves_free(bool isFollowed)
    {
        using var town = Town.Start();
        var wreck = town.Landmark("ship_wreck", (70, 20)).Behaviour().Landmark!.SceneObject;
        Select(wreck, ObjectType.Landmark);
        if (isFollowed) View.Lock(wreck, 0.3f);
        else View.CenterOnTransform(wreck.Transform, 0.3f);
        town.Run(2);
        var beside = ScreenX(wreck);
        Assert.Equal(Dock.X / 2, beside, 12f);

        Selector.DeselectAll();
        town.Run(2);
        Assert.Equal(isFollowed ? Screen.Size.X / 2 : beside, ScreenX(wreck), 2f);
    }

    [Fact]
    public void The_town_stands_still_when_a_tool_takes_the_place_of_the_panel_it_was_taken_from()
    {
        using var town = Town.Start();
        var wheel = town.Place("treadwheel", at: (0, 14), finished: true);
        Select(wheel.SceneObject, ObjectType.Buildable);
        View.Lock(wheel.SceneObject, 0.3f);
        town.Run(1);
        var before = ScreenX(wheel.SceneObject);

        Assets.Get<EnergyGridConnectCursorProperties>("lay_cable").Start(wheel.GetInChildren<EnergyGridConnector>()!);
        town.Run(1);
        Assert.False(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));
        Assert.Equal(before, ScreenX(wheel.SceneObject), 2f);
    }

    [Fact]
    public void Arrows_that_the_player_has_given_to_the_camera_choose_nothing_at_the_edge_but_still_in_a_window()
    {
        using var town = Town.Start();
        InputPlayer.First.SetBindings(CtlmapConsts.Action.Camera_Right, [new(new(Key.Right))]);
        var before = CameraController.OwnPlace;
        town.Game.Tap(Key.Right);
        Assert.False(EventSystem.Current!.Selected.Exists());
        Assert.NotEqual(before, CameraController.OwnPlace);
        GameManager.UIManager!.DisplayPanel(PanelID.GameMenu);
        town.Run(1);
        town.Game.Tap(Key.Right);
        Assert.True(EventSystem.Current.Selected.Exists());
    }
}

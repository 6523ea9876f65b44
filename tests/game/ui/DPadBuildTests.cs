/*
 * Plays a running town with gamepad presses and checks who gets them: the D-pad menus, the drawer
 * of buildings, an open window or the town below. Each test starts a Town of its own, disposed
 * when the test ends, and takes the gamepad in hand before its first press. The waits after a
 * press give the game time to react, since the asserts read its static state right afterwards.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class DPadBuildTests
{
    [Fact]
    public void Down_takes_a_building_in_hand_and_cancel_gives_the_D_pad_back()
    {
        using var town = Town.Start(drifters: 1, stock: "driftwood 30, planks 10, rope 10");
        void Tap(PadButton button) => town.Game.Tap(button, wait: 0.5f);
        town.Game.TakeGamepad();

        Tap(PadButton.Down);
        Tap(PadButton.South);
        Assert.Equal(UIState.Building, UIManager.State);
        Assert.Single(Community.PlayerCommunity!.Buildables);

        // East must both leave building and release the D-pad: Right then opens the speed menu,
        // and Single fails if no menu or a second one is open.
        Tap(PadButton.East);
        Assert.Equal(UIState.Normal, UIManager.State);
        Tap(PadButton.Right);
        Assert.Equal(DPadMenuId.GameSpeed, Scenes.FindAll<DPadMenuBase>().Single().Id);
    }

    [Fact]
    public void Choosing_a_tab_or_a_grey_card_leaves_the_drawer_open_with_nothing_in_hand()
    {
        using var town = Town.Start(drifters: 0);
        void Tap(PadButton button) => town.Game.Tap(button, wait: 0.5f);
        town.Game.TakeGamepad();

        // The first South falls on a card, Down then leaves the cards for the tabs, and the second
        // South falls on a tab. Neither may start building.
        foreach (var button in (PadButton[])[PadButton.Down, PadButton.South, PadButton.Down, PadButton.South]) Tap(button);
        Assert.Equal(UIState.Normal, UIManager.State);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation));
    }

    [Fact]
    public void Right_stays_among_the_cards_and_among_the_tabs()
    {
        using var town = Town.Start(drifters: 0, researched: false);
        void Tap(PadButton button) => town.Game.Tap(button, wait: 0.1f);
        bool IsOnCard() => IBuildableToggle.Selected.Exists();
        town.Game.TakeGamepad();
        town.Game.Tap(PadButton.Down, wait: 0.5f);
        var tabs = Scenes.FindAll<BuildableCreationCategoryToggle>();
        // A tab with a single visible card is the hard case, as Right has no neighbour there; the
        // test needs at least one.
        Assert.Contains(tabs, tab => tab.BuildableToggles.Count(card => card.SceneObject.ActiveSelf) == 1);
        // Each round checks one tab and goes back Up to the cards before RightShoulder moves on to
        // the next.
        foreach (var _ in tabs)
        {
            for (var i = 0; i < 20; i++) Tap(PadButton.Right);
            Assert.True(IsOnCard());
            Tap(PadButton.Down);
            for (var i = 0; i < 20; i++) Tap(PadButton.Right);
            Assert.False(IsOnCard());
            Tap(PadButton.Up);
            Tap(PadButton.RightShoulder);
        }
    }

    [Fact]
    public void Letting_go_after_a_long_hold_takes_the_selected_card()
    {
        using var town = Town.Start(drifters: 0, stock: "driftwood 30");
        town.Game.TakeGamepad();
        // Press and release are posted apart, so that the 2.5 s between them count as one hold and
        // the walkway can be seen selected before letting go takes it.
        Devices.Post(new PadButtonEvent(0, PadButton.Down, true));
        town.Run(2.5f);
        Assert.Equal("walkway", EventSystem.Current!.Selected.OrNull()?.Name);
        Devices.Post(new PadButtonEvent(0, PadButton.Down, false));
        town.Run(0.5f);
        Assert.Equal(UIState.Building, UIManager.State);
    }

    [Fact]
    public void An_open_window_holds_the_D_pad_and_the_camera_just_while_the_gamepad_is_in_hand()
    {
        using var town = Town.Start(drifters: 0);
        town.OpenGuide();
        town.Game.TakeGamepad();
        town.Game.Tap(PadButton.Right, wait: 0.3f);
        Assert.Empty(Scenes.FindAll<DPadMenuBase>());

        town.Game.Tap(Key.LeftShift);
        Assert.False(UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput));
    }

    [Fact]
    public void The_menu_takes_over_from_an_open_panel_and_from_the_sticks_pointer()
    {
        using var town = Town.Start(drifters: 0);
        town.Game.TakeGamepad();
        Assert.True(GameManager.UIManager!.DisplayPanel(PanelID.EnergyGridOverview));
        town.Run(0.5f);
        Assert.Equal("Row", EventSystem.Current!.Selected.OrNull()?.Name);

        town.Game.Tap(PadButton.Back);
        Assert.True(WrackleInputManager.IsJoystickMouse);
        town.Game.Tap(PadButton.Start, wait: 0.3f);
        Assert.False(WrackleInputManager.IsJoystickMouse);
        Assert.Equal("Resume", EventSystem.Current.Selected.OrNull()?.Name);
    }

    [Fact]
    public void The_press_that_resumes_the_game_chooses_nothing_under_the_crosshair()
    {
        using var town = Town.Start(drifters: 0);
        void Tap(PadButton button) => town.Game.Tap(button, wait: 0.5f);
        town.Game.TakeGamepad();
        // This first South proves that something lies under the crosshair; without it the last
        // assert would hold over an empty spot too.
        Tap(PadButton.South);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildablePanel));

        // East closes the panel, Start opens the game menu and South chooses its Resume; that same
        // South must not reach the town.
        foreach (var button in (PadButton[])[PadButton.East, PadButton.Start, PadButton.South]) Tap(button);
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.GameMenu));
        Assert.False(GameManager.UIManager.IsPanelOpen(PanelID.BuildablePanel));
    }
}

/*
 * Checks that a talk leaves the rest of the screen as it found it: game speed, foot bar, open
 * windows and selection. Each test sets up one of these, starts a talk from DialogueTest's
 * scripts, interferes with keys or panels, hears the talk out and compares with the state before.
 * Panel changes and the bar need some frames to settle, which is why short runs stand between the
 * steps.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What becomes of time, the bars and the windows while somebody talks.</summary>
public sealed class DialogueScreenTests : DialogueTest
{
    /// <summary>
    /// The speed is Four before each talk; "chat" lowers it to One and "scene" pauses. Left alone,
    /// it returns to Four. Pressing 2 leaves Two afterwards, and pressing 1 leaves One: it equals
    /// the talk's own speed but still counts as the player's choice.
    /// </summary>
    [Theory]
    [InlineData("chat", null, GameSpeed.One, GameSpeed.Four)]
    [InlineData("chat", Key.Digit2, GameSpeed.One, GameSpeed.Two)]
    [InlineData("chat", Key.Digit1, GameSpeed.One, GameSpeed.One)]
    [InlineData("chat", Key.Space, GameSpeed.One, GameSpeed.Four)]
    [InlineData("scene", null, GameSpeed.Paused, GameSpeed.Four)]
    public void The_speed_returns_unless_the_player_chose_another(string talk, Key? pressed,
        GameSpeed during, GameSpeed after)
    {
        using var town = Start();
        GameSpeedManager.SetGameSpeed(GameSpeed.Four, sendEvent: true);
        town.Talk(talk);
        Assert.Equal((during, true), (GameSpeedManager.GameSpeed, WorldMapManager.WorldMap!.IsTownMovementBlocked));

        if (pressed is { } key) town.Game.Tap(key);
        town.Hear();
        // The first Space was pressed during the talk; this second one undoes it, and the speed
        // from before the talk, Four, must come back.
        if (pressed == Key.Space) town.Game.Tap(Key.Space);
        Assert.Equal(after, GameSpeedManager.GameSpeed);
    }

    [Fact]
    public void The_bar_makes_way_for_a_talk_on_the_chart_too_and_its_keys_work_on()
    {
        using var town = Start();
        town.Talk("chat");
        town.Run(0.2f);
        Assert.False(IsBarInSight());
        // The key has to open the building panel even though the bar that offers it is hidden.
        town.Game.Tap(Key.B);
        town.Run(0.5f);
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.BuildableCreation));
        town.OpenChart();
        Assert.False(IsBarInSight());
        town.Hear();
        Assert.True(IsBarInSight());

        // True if any foot bar has an alpha above zero, so a false result means that all of those
        // found are hidden.
        static bool IsBarInSight() => Scenes.FindAll<FootBar>().Exists(bar => bar.Get<CanvasGroup>()!.Alpha > 0);
    }

    [Fact]
    public void The_box_gives_way_to_a_window_and_a_question_and_returns()
    {
        using var town = Start();
        var ui = GameManager.UIManager!;
        town.Talk("windows");
        town.Run(0.5f);
        Assert.Equal((true, false), (ui.IsPanelOpen(PanelID.ResourceManagementPanel), ui.IsPanelOpen(PanelID.DialoguePanel)));

        ui.ClosePanel(PanelID.ResourceManagementPanel);
        town.Run(0.5f);
        Assert.Equal(["Closed."], town.HearWords());
        // Declines the question. A refusal must let the talk go on to its last line too.
        PopUpDialog.Instance!.AnswerDialog(false);
        Assert.Equal(["Answered."], town.HearWords());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void No_window_and_no_escape_takes_a_talk_away(bool isWindowFirst)
    {
        using var town = Town.Start(drifters: 1, content: Scripts);
        var ui = GameManager.UIManager!;
        // These panels are left out of the walk through all the others.
        PanelID[] leadAway = [PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel, PanelID.TownNamingPanel];
        // ToList settles which panels are tried before the loop opens the first one, so the
        // changes it makes cannot alter the selection.
        foreach (var id in ui.AllPanels.Select(panel => panel.ID).Except(leadAway).Where(id => ui.CanDisplayPanel(id)).ToList())
        {
            // The window is opened either before the talk is asked for or half a second into it;
            // both orders must end alike.
            if (isWindowFirst) ui.DisplayPanel(id);
            var asker = new Asker("chat", "other").Ask();
            town.Run(0.5f);
            if (!isWindowFirst) ui.DisplayPanel(id);
            town.Run(0.5f);
            town.Game.Tap(Key.Escape);
            ui.CloseAllPanels();
            // The architect's bar goes with its tool.
            GameManager.CursorManager!.Deactivate(cancelled: false);
            town.Run(0.5f);

            Assert.True(town.Box.IsActiveAndEnabled, $"{id}");
            town.Hear();
            Assert.Equal([DialogueResponseType.EndOfDialogue], asker.Heard);
            // The id stands on both sides only so that a failure shows which panel caused it.
            Assert.Equal((id, UIState.Normal, GameSpeed.One), (id, UIManager.State, GameSpeedManager.GameSpeed));
        }
    }

    [Fact]
    public void Whatever_is_selected_keeps_its_panel_in_a_talk()
    {
        using var town = Town.Start(drifters: 1, content: Scripts);
        // Puts driftwood where the marker is set below, so there is something to mark at that
        // spot.
        town.Patch("wood_drift", (60, 0));
        (SceneObject Thing, ObjectType Type)[] selected =
        [
            (town.Heart.SceneObject, ObjectType.Buildable),
            (town.Drifters[0].SceneObject, ObjectType.Agent),
            (town.Mark((60, 0))!.SceneObject, ObjectType.Marker),
        ];
        foreach (var (thing, type) in selected)
        {
            Selector.Select(thing, type, playSelectionSound: false);
            town.Run(0.5f);
            // Read after the selection has settled; the same panels, in the same order, must be
            // open once the talk is over.
            var panels = GameManager.UIManager!.OpenPanels.ConvertAll(open => open.ID);
            town.Talk("chat");
            town.Hear();
            town.Run(0.5f);
            Assert.Equal(panels, GameManager.UIManager.OpenPanels.ConvertAll(open => open.ID));
            Assert.True(Selector.ReturnIsSelected(thing));
        }
    }
}

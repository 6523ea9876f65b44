/*
 * Plays a running town with a simulated mouse and checks that a press silences tooltips until the
 * pointer has left the button. The tests share one cycle: MoveTo brings the pointer to a place, a
 * click follows, game time runs, and Told reads what the tooltip box shows. One test closes a
 * window by its cross; the other sweeps over the buttons that Reachable finds and gathers faults
 * in a list, so that one failure doesn't hide the next.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Who has pressed a button knows it, and wants to see what has come of it.</summary>
public sealed class PressedTooltipTests
{
    /// <summary>The cross of a large window lies over the buttons of the town's speed.</summary>
    [Theory]
    [InlineData(PanelID.AssignmentPanel, 1)]
    [InlineData(PanelID.TechTreePanel, 1)]
    [InlineData(PanelID.TechTreePanel, 2)]
    public void Who_closes_a_window_with_its_cross_presses_and_reads_nothing_that_lay_beneath(PanelID id, int clicks)
    {
        Screen.Set(new(1280, 720));
        using var town = Town.Start(drifters: 2);
        GameManager.UIManager!.DisplayPanel(id);
        town.Run(1);
        var cross = Hands.MiddleOf(Scenes.FindAll<Button>().Single(button => button.Name == "Close"));
        MoveTo(town, cross);
        town.Run(0.5f);
        // With two clicks the second comes 0.2 seconds after the first, when the window should be
        // gone, so it falls on whatever lay beneath the cross. The speed must still be One
        // afterwards.
        for (; clicks > 0; clicks--)
        {
            town.Game.ClickAt(cross);
            town.Run(0.2f);
        }
        Assert.Equal((false, GameSpeed.One), (GameManager.UIManager!.IsPanelOpen(id), GameSpeedManager.GameSpeed));
        MoveTo(town, cross + Vector2.One);
        town.Run(1);
        Assert.Equal("", Told);
    }

    static void MoveTo(Town town, Vector2 place)
    {
        Devices.Post(new MouseMoved(place, Vector2.One));
        town.Run(0.1f);
    }

    /// <summary>
    /// A box that is missing or inactive reads as an empty string, so "" stands for no tooltip.
    /// </summary>
    static string Told => TooltipPanel.Instance!.SceneObject.Find("Box") is { ActiveSelf: true } box
        ? box.GetInChildren<Label>()!.PlainText : "";

    [Fact]
    public void No_tooltip_comes_up_over_what_a_press_has_brought_until_the_pointer_has_left_the_button()
    {
        using var town = Town.Start();
        town.Run(1);
        List<string> pressed = [], faults = [];
        // The names are fixed in a list before the first click, because presses change which
        // buttons can be reached. Each button is then looked up afresh by its name and skipped if
        // it is gone.
        foreach (var name in Reachable().Select(button => button.Name).ToList())
        {
            if (Reachable().Find(button => button.Name == name) is not { } button) continue;
            pressed.Add(name);
            var place = Hands.MiddleOf(button);
            // The quick pass clicks 0.1 seconds after the pointer arrives, the slow one after 1.1
            // seconds. Each begins in the middle of the screen, so that the pointer enters the
            // button anew.
            foreach (var isQuick in new[] { true, false })
            {
                MoveTo(town, Screen.Size / 2);
                MoveTo(town, place);
                if (!isQuick) town.Run(1);
                town.Game.ClickAt(place);
                town.Run(1.5f);
                // A hand that rests isn't quite still.
                MoveTo(town, place + Vector2.One);
                town.Run(1);
                if (Told != "") faults.Add($"{name}{(isQuick ? ", quickly" : "")}: {Told}");
            }
            if (WorldMapManager.WorldMap!.IsOpen) town.CloseChart();
            GameManager.UIManager!.CloseAllPanels();
            GameManager.CursorManager!.Deactivate(cancelled: true);
            town.Run(1);
        }
        // Without this a sweep that found no buttons would pass with an empty list of faults.
        Assert.Contains("Build", pressed);
        Assert.True(faults.Count == 0, string.Join('\n', faults));

        // Once the pointer has left and come back the tooltip must show again, which proves that
        // the silence above wasn't a tooltip that never works.
        var build = Reachable().Find(button => button.Name == "Build")!;
        MoveTo(town, Screen.Size / 2);
        town.Game.Point(build);
        town.Run(1);
        Assert.StartsWith("Build", Told);

        static List<Selectable> Reachable() => Selectable.All.Where(static control => control.IsInteractable()
            && control.Get<Tooltip>().Exists() && PointerFinds(control)).ToList();

        // The first hit of the raycast must belong to the control; no hit at all, or something
        // else in front, makes it unreachable.
        static bool PointerFinds(Selectable control)
        {
            List<PointerHit> hits = [];
            EventSystem.Current!.RaycastAll(Hands.MiddleOf(control), hits);
            return hits is [{ Object: { } front }, ..] && front.Transform.IsChildOf(control.Transform);
        }
    }
}

/*
 * Opens each window in turn, clicks its cross if it has one, and notes those that stay open.
 * Panels are opened by their ID, and two more windows by selecting a drifter and a building. All
 * panels are closed after each round so that the next starts from nothing.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class CloseButtonTests
{
    [Fact]
    public void The_cross_of_every_window_leaves_nothing_of_it_open()
    {
        using var town = Town.Start(drifters: 1);
        var ui = GameManager.UIManager!;
        // These are left out of the round, along with those the game says it can't display now.
        PanelID[] leadAway = [PanelID.GameEnd, PanelID.GameOver, PanelID.DialoguePanel];
        List<Action> windows =
        [
            .. ui.AllPanels.Select(panel => panel.ID).Except(leadAway).Where(id => ui.CanDisplayPanel(id))
                .Select(id => (Action)(() => ui.DisplayPanel(id))),
            () => Selector.Select(town.Drifters[0].SelectionLink),
            () => Selector.Select(town.Heart.SceneObject, ObjectType.Buildable, playSelectionSound: false),
        ];
        List<PanelID> crossed = [], leftOpen = [];
        foreach (var open in windows)
        {
            open();
            town.Run(0.5f);
            // The window opened last is the one examined, and if none opened the round is skipped.
            var window = ui.OpenPanels.LastOrDefault().OrNull();
            if (window.Exists() && window.GetAllInChildren<Button>().Find(button => button.SceneObject.Name == "Close")
                .OrNull() is { } cross)
            {
                crossed.Add(window.ID);
                town.Game.Click(cross);
                town.Run(0.5f);
                if (ui.OpenPanels.Contains(window)) leftOpen.Add(crossed[^1]);
            }
            ui.CloseAllPanels();
            town.Run(0.5f);
        }

        // Without this the test would also pass if no cross were ever found.
        Assert.Contains(PanelID.AssignmentPanel, crossed);
        Assert.Empty(leftOpen);
    }
}

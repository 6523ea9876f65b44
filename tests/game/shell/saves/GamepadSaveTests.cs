/*
 * Plays through the save lists with a simulated gamepad, from the game menu to the towns and on to
 * the saves of one town. The tests follow the windows on the way back, the hints shown for the
 * buttons, and the selection while saves are deleted.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>The lists of saves in the hands of a player with a gamepad.</summary>
public sealed class GamepadSaveTests : SaveScreenTest
{
    [Fact]
    public void A_gamepad_goes_back_from_the_saves_to_the_towns_to_the_menu()
    {
        StartTown();
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        Assert.Single(Scenes.FindAll<CommunitySaveGroupOverview>());
        // Each close goes back one level only: from the saves to the towns, then to the menu,
        // which has stayed open beneath.
        player.CloseWindow();
        Assert.Single(Scenes.FindAll<CommunitySavesOverview>());
        player.CloseWindow();
        Assert.Empty(Scenes.FindAll<LoadWindow>());
        Assert.True(GameManager.UIManager!.IsPanelOpen(PanelID.GameMenu));
    }

    [Fact]
    public void The_hints_say_what_a_gamepad_does_among_the_saves_and_no_way_back_from_the_towns_name()
    {
        StartTown();
        // Reads the hints afresh at each call. Distinct drops repeats, since the same hint may be
        // shown in more than one place.
        static IEnumerable<string> Hints() =>
            Scenes.FindAll<CtlmapActionInfoBarAction>().Select(hint => hint.GetInChildren<Label>()!.PlainText).Distinct();
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        Assert.Contains("Back", Hints());
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        Assert.Equal(["Select", "Delete", "Back"], Hints());

        StartGame();
        GameManager.UIManager!.DisplayPanel(PanelID.TownNamingPanel);
        player.Wait();
        Assert.Contains("Select", Hints());
        // Back must be missing here, because the naming of the town offers no way to leave it.
        Assert.DoesNotContain("Back", Hints());
    }

    [Fact]
    public void A_gamepad_that_deletes_one_save_after_another_stays_where_it_is_in_the_list()
    {
        StartTown();
        foreach (var name in new[] { "First", "Second", "Third" })
        {
            Run.Save(name, SaveType.Manual);
            Pass();
        }
        var player = new PadInHand(Game);
        player.Open(PanelID.GameMenu);
        player.Press("Load");
        player.Press(Scenes.FindAll<CommunitySavesOverviewSlot>()[0].Get<Button>()!);
        // The name of the selected save, or null when nothing or something other than a save is
        // selected.
        string? Place() => EventSystem.Current!.Selected.OrNull()?.Get<CommunitySaveGroupOverviewSlot>()?.Save.Name;
        // The newest save comes first, so the list reads Third, Second, First, Reef, and two steps
        // down lead to First.
        player.Tap(PadButton.Down);
        player.Tap(PadButton.Down);
        List<string?> places = [Place()];
        for (var i = 0; i < 2; i++)
        {
            player.Tap(PadButton.West);
            player.Press("Ok");
            Pass();
            player.Wait();
            places.Add(Place());
        }
        // Deleting First moves Reef up into its place, and the selection stays there. Reef was the
        // last entry, so deleting it leaves the selection on the new last one, Second.
        Assert.Equal(["First", "Reef", "Second"], places);
    }
}

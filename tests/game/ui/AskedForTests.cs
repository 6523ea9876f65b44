/*
 * Opens the same thing three times and compares all that is on screen: from nothing, again while
 * its window is open, and once more after closing. A window that first shows its own default and
 * only later what was asked for would differ between the first two.
 */
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A window that is opened at something shows that, however it would begin by itself.</summary>
public class AskedForTests
{
    /// <summary>
    /// Functions, not values, since the things can only be looked up or made once a town is
    /// running.
    /// </summary>
    static readonly Dictionary<string, Func<Town, IPanelContext>> Things = new()
    {
        ["an idea"] = _ => Idea("smithing"),
        ["a known idea"] = _ => Idea("tar_burning"),
        ["a card"] = _ => Assets.Get<BuildableProperties>("kitchen"),
        ["a category"] = _ => Assets.Get<BuildableProperties>("kitchen").Category,
        ["a quest"] = town => town.Begin("travel_light"),
        ["a day"] = _ => new DayObjectOfInterest(0),
        ["a duty"] = _ => new DutyObjectOfInterest(ProjectSettings.Instance.AssignmentSettings[4]),
        ["a lesson"] = _ => new TutorialObjectOfInterest(TutorialID.Energy),
    };

    /// <summary>
    /// The cases carry just the names, and the test finds the function by its name.
    /// </summary>
    public static TheoryData<string> Names => [.. Things.Keys];

    static TechTreeNode Idea(string id) => Assets.Get<TechTreeNode>(id);

    [Theory, MemberData(nameof(Names))]
    public void The_first_click_leads_where_every_other_one_does(string thing)
    {
        using var town = Town.Start(drifters: 3, researched: false);
        // Tracks another quest, researches another idea and moves on a day, so that a window's own
        // first choice is likely to differ from what is asked.
        town.Begin("two_stars").StartTracking();
        Community.PlayerCommunity!.Research.StartResearch(Idea("stores"));
        Idea("tar_burning").Unlock();
        GameManager.TimeManager!.NextDay();
        var asked = Things[thing](town);
        // Nobody talks over the windows.
        town.Hear();
        var ui = GameManager.UIManager!;
        var seen = Open();
        Assert.Equal(seen, Open());
        ui.CloseAllPanels();
        town.Run(1);
        Assert.Equal(seen, Open());

        // Describes each graphic by its text or name and its place on the screen, so a shifted or
        // differently filled window shows up. Single also demands that no second panel is open,
        // and the second of waiting lets the window settle.
        string[] Open()
        {
            ui.DisplayPanel(asked);
            town.Run(1);
            return
            [
                .. Assert.Single(ui.OpenPanels).GetAllInChildren<Graphic>().Select(part =>
                    $"{(part is Label label ? label.PlainText : part.Name)} at {part.RectTransform.ScreenRect}"),
            ];
        }
    }
}

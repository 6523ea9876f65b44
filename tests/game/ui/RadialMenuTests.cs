/*
 * Steers the radial menu of the "Ring" scene with a simulated gamepad and checks what it shows,
 * what it does and when it closes. Holding South opens the ring, the stick picks an entry, and
 * letting go carries it out. Title reads the choice while the ring is open, and Done tells
 * afterwards which actions were really performed. The last test presses the on-screen triggers of
 * the same actions.
 */
using WrackleGame;
using static Keel.PadButton;

namespace Wrackle.Tests;

public sealed class RadialMenuTests() : WidgetTest("Ring")
{
    static string Title => Scenes.FindFirst<RadialMenu>()!.GetAllInChildren<Label>()[0].Text;

    /// <summary>
    /// The names are sorted, so the result tells which actions were done but not in what order or
    /// how often.
    /// </summary>
    static string Done() =>
        string.Join(" ", Assets.All<ShownAction>().Where(action => action.TimesDone > 0).Select(action => action.Name).Order());

    [Fact]
    public void The_stick_points_at_what_is_done_when_the_button_is_let_go()
    {
        Hold(South, true);
        Game.Step();
        Assert.True(RadialMenu.IsEnabled);
        Assert.Equal("Workshop", Title);
        var seen = new List<string>();
        // A weak push such as (0.2, 0.2), about 0.28 long, and the exact diagonal (-1, 1) both
        // bring back "Workshop", the title the ring opened with.
        foreach (var (x, y) in new[] { (0, 1f), (0.2f, 0.2f), (1, 0), (-1, 0), (-1, 1), (0, -1) })
        {
            MoveStick(x, y);
            Game.Step();
            seen.Add(Title);
        }
        Assert.Equal(["Stop time", "Workshop", "Normal speed", "Twice as fast", "Workshop", "Upgrade"], seen);
        Game.Run(0.2f);
        CanvasPicture.Save("Ring locked");

        // What is greyed can be read, but not done.
        Hold(South, false);
        // The stick still points down at "Upgrade", whose title could be read, yet letting go
        // performs nothing.
        Assert.Equal("", Done());
        Game.Step();
        Hold(South, true);
        MoveStick(-0.9f, 0.1f);
        Game.Run(0.2f);
        CanvasPicture.Save("Ring");
        Hold(South, false);
        Assert.Equal("show_speed2", Done());
    }

    [Fact]
    public void It_closes_with_cancel_and_when_the_player_takes_the_mouse()
    {
        var tour = Scenes.FindFirst<RadialTour>()!;
        Hold(South, true);
        Game.Step();
        // South stays held throughout, and an enabled tour reopens the ring within one step, as
        // seen below. It is switched off so that the effect of East can be observed.
        tour.Enabled = false;
        Tap(East);
        Assert.False(RadialMenu.IsEnabled);
        tour.Enabled = true;
        Game.Step();
        Assert.True(RadialMenu.IsEnabled);
        MoveMouse(new(200, 200));
        MoveMouse(new(400, 400));
        Assert.False(RadialMenu.IsEnabled);
    }

    [Fact]
    public void Hidden_with_all_that_lies_over_the_town_it_is_closed()
    {
        Hold(South, true);
        Game.Step();
        Scenes.FindFirst<RadialTour>()!.Enabled = false;
        var layer = Scenes.FindFirst<RadialMenu>()!.Transform.Parent!.SceneObject;
        layer.SetActive(false);
        Assert.False(RadialMenu.IsEnabled);
        layer.SetActive(true);
        // Neither showing the layer again nor moving the stick may revive the ring, though South
        // is still down.
        MoveStick(0, 1);
        Game.Step();
        Assert.False(RadialMenu.IsEnabled);
        Hold(South, false);
        Assert.Equal("", Done());
    }

    [Fact]
    public void A_button_shows_its_action_and_does_it_where_that_can_be_done()
    {
        var chosen = new List<string>();
        foreach (var trigger in Scenes.FindAll<ActionTrigger>())
        {
            trigger.OnSelected.Add(selected => chosen.Add(selected.Action!.Name));
            Assert.Same(trigger.Action!.GetIcon(), trigger.GetAllInChildren<Image>()[^1].ShownSprite);
            trigger.Select();
            Click(trigger);
        }
        // Each trigger is both selected and clicked but reports its selection once. "show_upgrade"
        // is chosen like the others and yet missing from what was done.
        Assert.Equal("show_stop show_speed1 show_upgrade", string.Join(" ", chosen));
        Assert.Equal("show_speed1 show_stop", Done());
    }
}

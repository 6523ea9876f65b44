/*
 * Checks tooltips and the error bubble in the "Tooltips" scene, which is loaded anew for every
 * test. A test points at, selects or clicks a control found by its path under Canvas, runs the
 * game for part of a second and reads Box or Bubble through TextOf. The waits matter: a tooltip is
 * still absent after 0.4 seconds and present after 0.6, so the times chosen lie on either side of
 * the delay.
 */
using WrackleGame;

namespace Wrackle.Tests;

public sealed class TooltipTests : IDisposable
{
    readonly Headless _game = new();

    public TooltipTests()
    {
        Content.Load();
        Scenes.Load("Tooltips");
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    static SceneObject Canvas => Scenes.Active.Roots.First(root => root.Name == "Canvas");

    static SceneObject Box => TooltipPanel.Instance!.SceneObject.Find("Box")!;

    static SceneObject Bubble => TooltipPanel.Instance!.SceneObject.Find("Error")!;

    /// <summary>
    /// A hidden box reads as an empty string, whatever text its label still holds.
    /// </summary>
    static string TextOf(SceneObject box) => box.ActiveSelf ? box.GetInChildren<Label>()!.PlainText : "";

    [Theory]
    [InlineData("1"), InlineData("2"), InlineData("3"), InlineData("4")]
    public void After_half_a_second_a_tooltip_stands_wholly_on_the_screen_in_every_corner(string corner)
    {
        Screen.Set(new(1280, 720));
        _game.Point(Canvas.Find(corner)!.Get<Button>()!);
        _game.Run(0.4f);
        Assert.Equal("", TextOf(Box));
        _game.Run(0.2f);
        Assert.StartsWith("Stands in a corner", TextOf(Box));
        Span<Vector3> corners = stackalloc Vector3[4];
        ((RectTransform)Box.Transform).GetWorldCorners(corners);
        // The margin of 0.01 forgives rounding in the world corners.
        Assert.True(corners[0].X >= -0.01f && corners[0].Y >= -0.01f && corners[2].X <= 1280.01f && corners[2].Y <= 720.01f,
            $"{corners[0]} {corners[2]}");
        var pointer = WrackleInputManager.MousePosition;
        // The box must lie wholly above or wholly below the pointer.
        Assert.True(pointer.Y < corners[0].Y || pointer.Y > corners[2].Y, "It covers the row that the pointer is in.");
        // Destroying the button under the pointer must take its tooltip away with it, after one
        // step.
        Canvas.Find(corner)!.Destroy();
        _game.Step();
        Assert.Equal("", TextOf(Box));
    }

    [Fact]
    public void A_tooltip_of_what_was_selected_with_keys_stands_there_and_not_at_the_resting_mouse()
    {
        Screen.Set(new(1280, 720));
        var (pointed, selected) = (Canvas.Find("1")!.Get<Button>()!, Canvas.Find("4")!.Get<Button>()!);
        _game.Point(pointed);
        // The mouse stays on button 1 while button 4 is selected after a key press, so the two
        // places compete. The tooltip must be nearer to the selected button.
        _game.Tap(Key.Down);
        selected.Select();
        _game.Run(0.6f);
        var place = ((RectTransform)Box.Transform).ScreenRect.Center;
        Assert.True(Vector2.Distance(place, selected.RectTransform.ScreenRect.Center)
            < Vector2.Distance(place, pointed.RectTransform.ScreenRect.Center));
    }

    [Fact]
    public void A_tooltip_keeps_up_with_what_its_button_does()
    {
        var button = Canvas.Find("1")!.Get<Button>()!;
        _game.Point(button);
        _game.Run(0.6f);
        Assert.NotEqual("", TextOf(Box));
        // The text changes while the tooltip is showing and the pointer doesn't move. With the
        // localized text cleared, the fallback must appear within 0.3 seconds.
        var tooltip = button.Get<Tooltip>()!;
        (tooltip.LocalizedText, tooltip.FallbackText) = (default, "Keep it after all");
        _game.Run(0.3f);
        Assert.Equal("Keep it after all", TextOf(Box));
    }

    [Fact]
    public void A_greyed_button_names_what_is_missing_one_thing_after_the_other()
    {
        var sail = Canvas.Find("Departure/Content/Sail")!.Get<Button>()!;
        var sailed = 0;
        // Counts what really gets through: the two refused clicks leave it at 0.
        sail.Get<UIInteractable>()!.Triggered.Add(() => sailed++);
        _game.Click(sail);
        // Only the first unmet condition is named. Once the nets are mended the bubble clears, and
        // the next click names the second one.
        Assert.Equal("The nets must be mended first", TextOf(Bubble));
        _game.Click("The nets are mended");
        _game.Run(0.3f);
        Assert.Equal("", TextOf(Bubble));
        _game.Click(sail);
        Assert.Equal("Somebody is still ashore", TextOf(Bubble));
        Assert.Equal(0, sailed);

        Canvas.Find("Departure/Content/Crew")!.Get<Toggle>()!.IsOn = true;
        _game.Run(0.3f);
        Assert.Equal(("", Look.Highlighted), (TextOf(Bubble), sail.Look));
        _game.Click(sail);
        // The click above was the first sailing; Enter on the selected button is the second, so
        // both ways in must trigger it.
        _game.Tap(Key.LeftShift);
        sail.Select();
        _game.Tap(Key.Enter);
        Assert.Equal(2, sailed);
    }

    [Fact]
    public void A_later_source_waits_anew_and_a_silent_one_shows_nothing()
    {
        var (first, second) = (Canvas.Find("1")!.Get<Button>()!, Canvas.Find("2")!.Get<Button>()!);
        second.Get<Tooltip>()!.LocalizedText = default;
        _game.Point(first);
        // The 0.4 seconds spent on the first button must not count for the second, nor may the
        // first one's text turn up late. Coming back to it takes the full wait again.
        _game.Run(0.4f);
        _game.Point(second);
        _game.Run(1);
        Assert.Equal("", TextOf(Box));
        _game.Point(first);
        _game.Run(0.6f);
        Assert.NotEqual("", TextOf(Box));
        // Given a tooltip that isn't the one showing, the call changes nothing; without an
        // argument it hides whatever is shown.
        TooltipPanel.HideTooltip(second.Get<Tooltip>());
        Assert.NotEqual("", TextOf(Box));
        TooltipPanel.HideTooltip();
        Assert.Equal("", TextOf(Box));
    }

    [Fact]
    public void A_switch_says_what_it_does_next()
    {
        var lantern = Canvas.Find("Departure/Content/Switches/Lantern")!.Get<UIInteractableToggle>()!;
        var heard = 0;
        lantern.ToggleUpdatedEvent.Add(() => heard++);
        // Click and Interact must each flip the switch once, raise the event once and change the
        // tooltip to match the new state.
        _game.Click(lantern.Get<Toggle>()!);
        Assert.Equal((true, 1, "Lanterns lit"), (lantern.IsOn, heard, lantern.Get<Tooltip>()!.GetTooltipText()));
        // As the shortcut does.
        lantern.Interact();
        Assert.Equal((false, 2, "Lanterns out"), (lantern.IsOn, heard, lantern.Get<Tooltip>()!.GetTooltipText()));
    }
}

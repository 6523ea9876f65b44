/*
 * Plays through the filters that show drifters' portraits, with mouse, gamepad and finger. Each
 * test brings drifters into a state that a filter picks out, works the toggle with one of these
 * devices, and reads the faces through Shown. Both helpers search the scene anew at each use, so
 * they tell what is there after the last step. The town has to run for a moment between an input
 * and the check, since the display follows only then.
 */
using WrackleGame;
using static WrackleGame.DrifterOverview;

namespace Wrackle.Tests;

public sealed class DrifterOverviewTests
{
    /// <summary>
    /// Sorted by place among the siblings, because the tests check the order of the faces as well
    /// as who is there.
    /// </summary>
    static IEnumerable<Agent> Shown => Scenes.FindAll<DrifterOverviewPortrait>()
        .OrderBy(portrait => portrait.Transform.SiblingIndex).Select(portrait => portrait.Drifter);

    /// <summary>
    /// Gives null when the filter has no toggle at present, and throws if there are two.
    /// </summary>
    static DrifterOverviewToggle? Filter(Filters filter) =>
        Scenes.FindAll<DrifterOverviewToggle>().SingleOrDefault(toggle => toggle.Filter == filter);

    [Fact]
    public void The_thirst_filter_shows_the_thirsty_worst_first_and_a_second_click_nobody()
    {
        using var town = Town.Start(drifters: 4);
        GameManager.Instance!.RunSettings.SetDietVitalMode(DietVitalMode.OncePerDay);
        // Drifter 2 is the thirstiest and comes first. Drifters 0 and 3 are equal and keep their
        // order in the town, and drifter 1, left as it was, must not appear.
        town.Drifters[0].Vitals.Thirst.SetAmount(1);
        town.Drifters[2].Vitals.Thirst.SetAmount(2);
        town.Drifters[3].Vitals.Thirst.SetAmount(1);
        town.Run(0.5f);
        Assert.Empty(Shown);

        town.Game.Click(Filter(Filters.Thirst)!);
        Assert.Equal([town.Drifters[2], town.Drifters[0], town.Drifters[3]], Shown);

        town.Game.Click(Filter(Filters.Thirst)!);
        Assert.Empty(Shown);
    }

    [Fact]
    public void The_points_filter_leads_to_the_expertise_page_and_goes_with_the_last_point()
    {
        using var town = Town.Start(drifters: 2);
        var drifter = town.Drifters[1];
        // The toggle for points is there only while somebody has one to spend, so this has to come
        // before the click.
        drifter.Attributes.AddLevel(1, addResearchPoints: false, addSpendablePoints: true, sendNotification: false);
        town.Run(0.5f);

        town.Game.Click(Filter(Filters.Leveled)!);
        town.Run(0.2f);
        town.Game.Click(Scenes.FindFirst<DrifterOverviewPortrait>()!);
        var window = Scenes.FindFirst<FullscreenDrifterPanel>()!;
        Assert.Equal((PanelID.ExpertisePanel, drifter), (window.ID, window.AgentReference));
        drifter.Attributes.TryLevelAttribute(DrifterAttributes.AttributeType.Cooking);
        town.Game.Step();

        // The single point was spent in the open window, so the toggle and the face both have to
        // go without another click.
        Assert.False(Filter(Filters.Leveled).Exists());
        Assert.Empty(Shown);
    }

    [Fact]
    public void With_a_gamepad_the_filters_say_what_they_are_and_the_faces_show_while_the_trigger_is_held()
    {
        using var town = Town.Start(drifters: 2);
        town.Game.TakeGamepad();

        // The trigger counts as held until the opposite event is posted near the end of the test.
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftTrigger, 1));
        town.Run(0.3f);
        Assert.Contains(Scenes.FindAll<CtlmapActionInfoBarAction>(), hint => hint.GetInChildren<Label>()!.PlainText == "Faces");
        // Moving to a filter is enough to read about it and to see its result. The wait gives the
        // tooltip time to appear.
        town.Game.Tap(PadButton.Down, wait: 1);
        Assert.Equal("Who is in mortal danger", TooltipPanel.FormatTooltip(TooltipPanel.Provider));
        Assert.Empty(Shown);
        Assert.Contains(Scenes.FindAll<Label>(), label => label.PlainText == "Nobody");
        town.Game.Tap(PadButton.South, wait: 0.3f);
        Assert.Empty(Shown);
        town.Game.Tap(PadButton.Up, wait: 0.3f);
        Assert.Equal(2, Shown.Count());
        town.Run(1);
        // Single also makes sure that the explanation is written only once. It must not cover any
        // of the faces.
        var tip = Scenes.FindAll<Label>().Single(label => label.PlainText == "Everybody, the unhappiest first");
        Assert.DoesNotContain(Scenes.FindAll<DrifterOverviewPortrait>(),
            face => face.RectTransform.ScreenRect.Overlaps(tip.RectTransform.ScreenRect));
        town.Game.Tap(PadButton.Left);
        Assert.True(EventSystem.Current!.Selected!.Get<DrifterOverviewPortrait>().Exists());

        Devices.Post(new PadAxisEvent(0, PadAxis.LeftTrigger, 0));
        town.Run(0.3f);
        Assert.Empty(Shown);
        // Letting go of the trigger has to give the camera back to the player too.
        Assert.False(UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput));
    }

    [Fact]
    public void What_a_gamepad_looked_at_is_gone_when_a_finger_takes_over()
    {
        using var town = Town.Start(drifters: 2);
        town.Game.TakeGamepad();
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftTrigger, 1));
        town.Run(0.3f);
        // This leaves the word Nobody behind as the last thing shown to the gamepad, which the
        // finger must not find.
        town.Game.Tap(PadButton.Down, wait: 1);
        Devices.Post(new PadAxisEvent(0, PadAxis.LeftTrigger, 0));
        town.Run(0.3f);

        var player = new Fingers(town.Game);
        player.Wait(1);
        Assert.DoesNotContain(Scenes.FindAll<Label>(), label => label.PlainText == "Nobody");
        player.Press(Filter(Filters.Morale)!.Toggle);
        player.Wait(1);
        Assert.Equal(2, Shown.Count());
    }

    [Fact]
    public void A_gamepads_pointer_works_the_filters_as_a_mouse_does_until_it_is_put_away()
    {
        using var town = Town.Start(drifters: 2);
        var pad = new PadInHand(town.Game);
        // The pointer only rests here. It brings up the tooltip as a mouse would, and the button
        // below does the click.
        pad.PointAt(Filter(Filters.Homeless)!);
        town.Run(1);
        Assert.Equal("Who sleeps on the open deck", TooltipPanel.FormatTooltip(TooltipPanel.Provider));
        pad.Tap(PadButton.South);
        town.Run(0.3f);
        Assert.Equal(2, Shown.Count());

        // East takes the filter back and Back puts the pointer away. Neither the first nor the
        // second may leave faces behind.
        pad.Tap(PadButton.East);
        town.Run(0.3f);
        Assert.Empty(Shown);
        pad.Tap(PadButton.Back);
        town.Run(0.3f);
        Assert.Empty(Shown);
    }
}

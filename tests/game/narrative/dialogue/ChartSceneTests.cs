using WrackleGame;
using static Wrackle.Tests.DialogueTriggerTests;

namespace Wrackle.Tests;

/// <summary>The story shows a place on the chart, and somebody speaks of it.</summary>
public sealed class ChartSceneTests : DialogueTest
{
    const string Lines = "\nTriggerOwner scene_lines: { triggers: [{ dialogue: chat other }, { dialogue: scene }] }\n";

    static UIManager Ui => GameManager.UIManager!;

    static Town StartOnChart(bool hasGamepad = false)
    {
        var town = Town.Start(drifters: 1, content: Scripts + Lines);
        if (hasGamepad)
        {
            town.Game.TakeGamepad();
            town.Game.Tap(PadButton.North);
            // The menu goes with the town's view, a moment later.
            town.Game.Tap(PadButton.Down);
            Assert.True(DPad.Instance!.IsMenuOpen);
            town.Run(1);
            Assert.True(town.Chart.IsOpen);
        }
        else town.OpenChart();
        return town;
    }

    static void Show(Town town)
    {
        var lines = Assets.Get<TriggerOwner>("scene_lines").Triggers.Triggers;
        RevealSpawnerEvent.Dispatch(town.Landmark("ship_wreck", (900, 0)), lines[0], lines[1]);
    }

    [Fact]
    public void Its_words_wait_for_nobody_and_a_planned_course_stays_planned()
    {
        using var town = StartOnChart();
        town.ClickOnChart(120, 60);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
        Show(town);
        new Asker("chat").Ask();
        town.Run(1);
        Assert.Equal("Other.", town.Box.Text);

        // Nothing leads out of the chart meanwhile but the menu.
        town.Game.Tap(Key.Escape);
        Assert.True(Ui.IsPanelOpen(PanelID.GameMenu));
        town.Game.Tap(Key.Escape);
        town.Run(1);

        town.HearWords();
        town.RunUntil(() => town.Box.Text, reaches: "Hush.", 10);
        town.HearWords();
        town.RunUntil(() => !town.Chart.IsRevealing, 10);
        Assert.Single(Scenes.FindAll<MovementEventButton>());
        Assert.False(town.Box.IsShown);

        town.CloseChart();
        town.Run(1);
        Assert.StartsWith("One.", town.Box.Text);
    }

    [Fact]
    public void A_gamepads_press_too_many_in_its_talk_plans_no_other_course()
    {
        using var town = StartOnChart(hasGamepad: true);
        town.Game.Tap(PadButton.South);
        Show(town);
        town.Run(1);
        var goal = town.Chart.Goal;
        town.HearWords();
        town.Run(0.3f);
        town.Game.Tap(PadButton.South);
        Assert.Equal((true, goal), (town.Chart.IsRevealing, town.Chart.Goal));
    }

    [Fact]
    public void A_gamepads_menu_that_went_with_the_towns_view_keeps_nobody_from_speaking_and_doesnt_come_back()
    {
        using var town = StartOnChart(hasGamepad: true);
        new Asker("chat", "other").Ask();
        town.Run(1);
        Assert.Equal("Other.", town.Box.Text);
        town.HearWords();
        town.Game.Tap(PadButton.East);
        town.Run(1);
        Assert.Equal((false, false), (town.Chart.IsOpen, DPad.Instance!.IsMenuOpen));
    }
}

using WrackleGame;

namespace Wrackle.Tests;

public sealed class GreyKeyTests
{
    [Fact]
    public void The_key_of_a_button_that_the_town_has_no_use_for_yet_says_why()
    {
        using var town = Town.Start(drifters: 1, researched: false);
        town.Run(0.2f);
        var answer = TooltipPanel.Instance!.SceneObject.Find("Error")!;
        var grey = Scenes.FindAll<UIInteractable>().Where(button => !button.IsInteractable && button.CtlmapAction > 0).ToList();
        Assert.NotEmpty(grey);
        foreach (var button in grey)
        {
            WrackleTouchInput.Press(button.CtlmapAction);
            town.Run(0.1f);
            var heard = answer.ActiveSelf ? answer.GetInChildren<Label>()!.PlainText : "";
            Assert.True(heard == button.NonInteractableTooltipMessage.Text && heard != "", $"{button.Name} says '{heard}'");
            TooltipPanel.CloseErrorTooltip(button.Get<UIInteractableNonInteractableTooltip>()!);
        }
    }

    [Fact]
    public void While_somebody_talks_the_keys_and_touch_buttons_of_the_hidden_bar_say_so_and_do_nothing_afterwards()
    {
        using var town = Town.Start(drifters: 1, content: "DialogueTreeProperties offer: { script: { main: [Tea?, Good.] } }");
        var player = new Fingers(town.Game);
        player.Tap("town");
        town.Talk("offer");
        town.Run(1);
        foreach (var button in new[] { "build", "decor" }) AssertAnswer(() => player.Tap(button));
        foreach (var key in new[] { Key.Digit7, Key.V, Key.O }) AssertAnswer(() => town.Game.Tap(key));
        town.Hear();
        town.Run(1);
        Assert.Null(GameManager.CursorManager!.Properties);
        Assert.Empty(GameManager.UIManager!.OpenPanels);

        void AssertAnswer(Action press)
        {
            press();
            town.Run(0.2f);
            var bubble = Scenes.FindAll<TooltipButtonTooltip>().Single();
            Assert.Equal("See to whoever is talking first", bubble.GetInChildren<Label>()!.PlainText);
            bubble.SceneObject.SetActive(false);
        }
    }
}

/*
 * Presses the key of each grey button in a town without research and checks that the error tooltip
 * gives that button's own reason.
 */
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
        // Without a grey button the loop would check nothing.
        Assert.NotEmpty(grey);
        foreach (var button in grey)
        {
            WrackleTouchInput.Press(button.CtlmapAction);
            town.Run(0.1f);
            var heard = answer.ActiveSelf ? answer.GetInChildren<Label>()!.PlainText : "";
            Assert.True(heard == button.NonInteractableTooltipMessage.Text && heard != "", $"{button.Name} says '{heard}'");
            // Closed again, so that the next button isn't judged by this one's message.
            TooltipPanel.CloseErrorTooltip(button.Get<UIInteractableNonInteractableTooltip>()!);
        }
    }
}

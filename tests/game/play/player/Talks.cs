using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Reads and answers what people say, by the clicks that a player has.</summary>
static class Talks
{
    /// <summary>A talk is on the screen, or about to be.</summary>
    public static bool AreGoingOn => DialoguePanel.Instance is { IsBusy: true };

    /// <summary>The talk goes on only when the player has done something else, as naming the town or closing a window.</summary>
    public static bool WaitForDeed => DialoguePanel.Instance is { } box && (box.CurrentDialogue is { } talk
        ? !box.IsShown || !box.IsTyping && !box.Choices.Any() && !talk.CanProgressDialogue()
        : box.IsBusy && WrackleInputManager.IsPlayerBusy && WrackleInputManager.Front != Front.Talk);

    /// <summary>One click: on the box, or on the first answer that is wanted, or else on the very first.</summary>
    public static void Click(params string[] answers)
    {
        if (DialoguePanel.Instance is not { IsShown: true } box) return;
        var choice = box.Choices.FirstOrDefault(button => answers.Contains(button.Text)).OrNull() ?? box.Choices.FirstOrDefault();
        if (choice.Exists()) choice.ChoiceClicked();
        else box.DialogueClick();
    }

    /// <summary>Clicks until nobody talks or a deed is waited for. Returns each sentence as "Speaker: words".</summary>
    public static List<string> Hear(this Headless game, params string[] answers)
    {
        List<string> heard = [];
        IDialogueNode? last = null;
        for (var frames = 0; AreGoingOn && !WaitForDeed; frames++)
        {
            if (frames > 2000) throw new InvalidOperationException($"The talk doesn't end: {string.Join('\n', heard)}");
            var box = DialoguePanel.Instance!;
            if (box.CurrentDialogue?.CurrentNode is DialogueNodeSentence sentence && sentence != last)
            {
                heard.Add($"{box.SpeakerName}: {box.Text}");
                last = sentence;
            }
            Click(answers);
            game.Step();
        }
        game.Step();
        return heard;
    }
}

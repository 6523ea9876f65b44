using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    public DialoguePanel Box => DialoguePanel.Instance!;

    /// <summary>Beside what a lesson says about the chart.</summary>
    public TouchPrompt NavigationPrompt => Box.Get<TutorialNavigation>()!.Prompt;

    /// <summary>Asks for a passage, by default the talk's first, and waits until the box shows it.</summary>
    public void Talk(string talk, string? passage = null)
    {
        var tree = Assets.Get<DialogueTreeProperties>(talk);
        new DialogueBranchReference(tree, passage).TryGetReference(out var entry);
        tree.StartDialogue(entry);
        Game.Step();
    }

    /// <summary>The words with which a passage begins.</summary>
    public static string FirstWords(string talk, string passage)
    {
        new DialogueBranchReference(Assets.Get<DialogueTreeProperties>(talk), passage).TryGetReference(out var entry);
        return Assert.IsType<DialogueNodeSentenceProperties>(entry).Text;
    }

    /// <summary>
    /// Clicks through all that is said, and returns it as "Speaker: words". Unless told, it gives the first answer.
    /// </summary>
    public List<string> Hear(params string[] answers) => Game.Hear(answers);

    /// <summary>As <see cref="Hear"/>, without the speakers.</summary>
    public List<string> HearWords(params string[] answers) => Hear(answers).ConvertAll(line => line.Split(": ", 2)[1]);
}

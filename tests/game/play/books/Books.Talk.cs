using WrackleGame;

namespace Wrackle.Tests;

sealed partial class Books
{
    /// <summary>Of the scene that is being played.</summary>
    static readonly PerScene<List<FootBar>> FootBars =
        new(() => GameManager.UIManager?.GetAllInChildren<FootBar>(includeInactive: true) ?? []);

    /// <summary>
    /// It stands exactly while words or a choice stand in it, and a board at the foot of the screen makes way for nothing else.
    /// </summary>
    [Look]
    public static IEnumerable<string> SpeechBoxHoldsWords()
    {
        if (DialoguePanel.Instance is not { } panel) yield break;
        var boxes = panel.IsActiveAndEnabled ? panel.GetAllInChildren<Typewriter>() : [];
        var hasWords = boxes.Exists(box => box.Text.Length > 0) || panel.GetInChildren<DialoguePlayerChoiceButton>().Exists();
        if (boxes.Count > 0 && !hasWords) yield return "The speech box is empty";
        if (boxes.Count == 0 && panel.CurrentDialogue?.CurrentNode is DialogueNodeSentence or DialogueNodePlayerChoices)
            yield return "Somebody speaks, and no box shows it";
        if (boxes.Count == 0 && FootBars.Value.Exists(bar => bar.Get<CanvasGroup>() is { Alpha: < 1 } && bar.IsActiveAndEnabled))
            yield return "The bar at the foot is pale, and nobody speaks";
    }
}

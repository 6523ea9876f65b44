namespace WrackleGame;

// A line stays until it is clicked or its deed is done, unless something else waits for it.
public sealed partial class DialoguePanel
{
    /// <summary>Seconds for a slow reader.</summary>
    const float ReadingTime = 4, ReadingTimePerLetter = 0.06f;

    float _readFor;

    void GiveWay()
    {
        if (CurrentDialogue is not { CurrentNode: DialogueNodeSentence } dialogue) return;
        if (IsTyping) _readFor = 0;
        else if (!UIManager.IsWindowOpen && Clock.TimeScale > 0) _readFor += Clock.UnscaledDelta;

        var isRead = _readFor > ReadingTime + ReadingTimePerLetter * Text.Length;
        if (IsInTheWay(dialogue)) EndDialogue();
        else if (!isRead || dialogue.Interactable is not { IsOver: true } && !IsLessonBefore(dialogue, Urgency.Soon)) return;
        else if (dialogue.CanProgressDialogue()) ProgressDialogue();
        else EndDialogue();
    }

    bool IsInTheWay(Dialogue dialogue)
    {
        // A reveal holds the chart until its own dialogue has been played: a line that waits for the player to sail gives way.
        var holdsReveal = _queuedDialogueRequests.Count > 0 && WorldMapManager.WorldMap is { IsRevealing: true }
            && !dialogue.CanProgressDialogue();
        return holdsReveal || IsLessonBefore(dialogue, Urgency.AtOnce);
    }

    /// <param name="urgency">Of the dialogue that comes next.</param>
    bool IsLessonBefore(Dialogue dialogue, Urgency urgency) =>
        dialogue.CurrentDialoguePanelOptions is { BlockTownMovement: false }
        && _queuedDialogueRequests.TryPeek(out var next) && next.DialogueInteractable?.Urgency == urgency;
}

namespace WrackleGame;

// A line stays until it is clicked or its deed is done, unless something else waits for it.
public sealed partial class DialoguePanel
{
    /// <summary>Seconds for a slow reader.</summary>
    const float ReadingTime = 4, ReadingTimePerLetter = 0.06f;

    float _readFor;

    /// <summary>Of the most urgent dialogue that waits. Before it, others may wait that have time.</summary>
    Urgency NextUrgency => _queuedDialogueRequests.Select(UrgencyOf).DefaultIfEmpty().Max();

    static Urgency UrgencyOf(DialogueGameEvent request) => request.DialogueInteractable is { IsOutdated: true }
        ? Urgency.None
        : new[] { request.DialogueInteractable?.Urgency, request.DialogueProperties?.Urgency }.Max() ?? Urgency.None;

    /// <summary>The player is in the middle of something that the dialogue would take out of his hands.</summary>
    bool MustWait(DialogueGameEvent request)
    {
        // Hiding the bottom bar would end the architect's work in its middle, and the box takes the keyboard from whoever types.
        if (UIManager.Mode == UIState.Architect || EventSystem.Current?.EditedField.Exists() == true) return true;
        // What he is pressing would go from under his finger, and the press would be lost.
        if (Devices.IsPointerHeld) return true;
        if (WorldMapManager.WorldMap?.WouldInterruptScene(request.DialogueInteractable) == true) return true;
        // A lesson leaves him what he builds with, and may be about that.
        var hidesTools = request.DialogueProperties?.Urgency == Urgency.Soon;
        return hidesTools && !request.IsRepeat && NextUrgency != Urgency.AtOnce
            && (CursorManager.HasTool || BuildableCreation.IsInUse);
    }

    void GiveWay()
    {
        if (CurrentDialogue is not { CurrentNode: DialogueNodeSentence } dialogue) return;
        if (IsTyping) _readFor = 0;
        else if (!UIManager.IsWindowOpen && Clock.TimeScale > 0) _readFor += Clock.UnscaledDelta;

        var isRead = _readFor > ReadingTime + ReadingTimePerLetter * Text.Length;
        var isOver = !dialogue.IsInRepeat && dialogue.Interactable is { IsOver: true };
        if (isOver || IsInTheWay(dialogue)) EndDialogue();
        else if (!isRead) return;
        else if (dialogue.CanProgressDialogue())
        {
            if (IsLessonBefore(dialogue, Urgency.Soon)) ProgressDialogue();
        }
        else if (NextUrgency != Urgency.None || (IsPutAside && _queuedDialogueRequests.Count > 0)) Postpone(dialogue);
    }

    /// <summary>A line whose deed is still to be done comes back afterwards. Whoever asked for it hears of no end.</summary>
    void Postpone(Dialogue dialogue)
    {
        _queuedDialogueRequests.Enqueue(new(GameEventType.DialogueStartRequest)
        {
            DialogueProperties = dialogue.DialogueProperties,
            DialogueInteractable = dialogue.Interactable,
            SpecificBranchEntryNode = dialogue.CurrentNode?.Properties,
            IsRadioMessage = IsRadioLook,
        });
        dialogue.LeaveCurrentNode(this);
        End(dialogue.DialogueProperties, interactable: null);
    }

    bool IsInTheWay(Dialogue dialogue)
    {
        // A reveal holds the chart until its own dialogue has been played: a line that waits for the player to sail gives way.
        var holdsReveal = _queuedDialogueRequests.Count > 0 && WorldMapManager.WorldMap is { IsRevealing: true }
            && !dialogue.CanProgressDialogue();
        return holdsReveal || IsLessonBefore(dialogue, Urgency.AtOnce);
    }

    /// <summary>One that waits for its deed is only postponed.</summary>
    bool IsLessonBefore(Dialogue dialogue, Urgency urgency) => NextUrgency == urgency
        && dialogue.CurrentDialoguePanelOptions is { BlockTownMovement: false } && dialogue.CanProgressDialogue();
}

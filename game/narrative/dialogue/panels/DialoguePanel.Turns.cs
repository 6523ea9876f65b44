using System.Collections;

namespace WrackleGame;

// Whose turn it is. Whoever speaks up by himself waits until the player isn't busy; what the player asks for comes at once.
public sealed partial class DialoguePanel
{
    readonly List<DialogueGameEvent> _queuedDialogueRequests = [];

    /// <summary>Somebody speaks, or waits to.</summary>
    public bool IsBusy => _state != BoxState.Closed || _queuedDialogueRequests.Count > 0;

    /// <summary>The player can ask to hear something. Whoever speaks ends first, and so does a scene on the chart.</summary>
    public bool CanBeAsked => CurrentDialogue is null && WorldMapManager.WorldMap is not { IsInScene: true };

    /// <summary>Who asked for the running dialogue and for those that wait.</summary>
    public IEnumerable<IDialogueInteractable?> Askers =>
        _queuedDialogueRequests.Select(request => request.DialogueInteractable).Prepend(CurrentDialogue?.Interactable);

    public bool IsToBeContinued() => CurrentDialogue is { } dialogue
        && _queuedDialogueRequests.FirstOrDefault() is { } next && next.DialogueProperties == dialogue.DialogueProperties;

    public bool IsInteractableActiveOrQueued(IDialogueInteractable interactable) =>
        CurrentDialogue?.Interactable == interactable || IsInteractableQueued(interactable);

    public bool IsInteractableQueued(IDialogueInteractable interactable) =>
        _queuedDialogueRequests.Exists(request => request.DialogueInteractable == interactable);

    void OnDialogueStartRequest(GameEvent? gameEvent)
    {
        if (gameEvent is not DialogueGameEvent request) return;
        if (!request.IsNewDialogue) UI.DisplayPanel(request);
        // Whoever waits for a dropped dialogue would wait for ever.
        else if (IsBusy && !request.Queue)
            request.DialogueInteractable?.OnDialogueResponse(DialogueResponseType.EndOfDialogue, null);
        else
        {
            var isQuiet = !IsBusy;
            // What the player wants to hear may be waiting for him already. It comes now then, and only once.
            var waiting = request.IsAskedFor ? _queuedDialogueRequests.Find(request.IsSamePassage) : null;
            if (waiting is not null) waiting.IsAskedFor = true;
            else _queuedDialogueRequests.Add(request);
            if (isQuiet) StartNextTurn();
        }
    }

    // The panel itself is inactive while the box is closed, and could host nothing.
    void StartNextTurn() => Routines.Start(AwaitNextTurn(), UI);

    /// <summary>Waits for the next turn, from the frame after a dialogue: somebody begins to speak, or the box closes.</summary>
    IEnumerator AwaitNextTurn()
    {
        var quietSince = Clock.Now;
        do
        {
            yield return null;
            while (FindNext(Clock.Now - quietSince) is { } next)
            {
                var isWorthSaying = next.DialogueProperties is not null
                    && (next.IsRepeat || next.DialogueInteractable is not ({ IsOutdated: true } or { IsOver: true }));
                if (!isWorthSaying) TellOfEnd(null, next.DialogueInteractable);
                _queuedDialogueRequests.Remove(next);
                if (!isWorthSaying) continue;
                UI.DisplayPanel(next);
                yield break;
            }
            if (_state != BoxState.Closed) CloseBox();
        }
        while (_queuedDialogueRequests.Count > 0);
    }

    /// <param name="silence">Seconds since the last dialogue.</param>
    DialogueGameEvent? FindNext(float silence)
    {
        // The words of a scene wait for nobody, and nobody else speaks between them.
        if (WorldMapManager.WorldMap is { IsInScene: true } map)
            return _queuedDialogueRequests.Find(request => map.WillSay(request.DialogueInteractable));
        return _queuedDialogueRequests.Find(request => request.IsAskedFor)
            ?? (_queuedDialogueRequests is [{ } first, ..] && silence >= first.Delay && !WrackleInputManager.IsPlayerBusy
                ? first
                : null);
    }

    /// <param name="tree">None when the dialogue ended without having begun.</param>
    void TellOfEnd(DialogueTreeProperties? tree, IDialogueInteractable? interactable)
    {
        // A listener that fails mustn't leave the box on the screen for good.
        try { interactable?.OnDialogueResponse(DialogueResponseType.EndOfDialogue, CurrentDialogue); }
        catch (Exception error) { Log.Exception(error, this); }
        DialogueGameEvent.DispatchDialogueEnded(tree, IsToBeContinued());
    }
}

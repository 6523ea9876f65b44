using System.Collections;

namespace WrackleGame;

/// <summary>The box in which people talk. It plays one dialogue at a time; those asked for meanwhile wait their turn.</summary>
public sealed partial class DialoguePanel : Panel, ILocalizationGenderProvider, IUIFlagsProvider, ILeavesButtons
{
    [Authored] PanelContainer _container = null!;

    readonly Queue<DialogueGameEvent> _queuedDialogueRequests = [];
    bool _isQueuedDialogueStarting, _shouldCloseAtEndOfFrame;

    [OnlyAlive]
    public static DialoguePanel? Instance =>
        GameManager.UIManager is { } ui && ui.TryGetPanel(PanelID.DialoguePanel, out var panel) ? panel as DialoguePanel : null;

    public Dialogue? CurrentDialogue { get; private set; }

    /// <summary>A dialogue runs, or is about to.</summary>
    public bool IsBusy => CurrentDialogue is not null || _isQueuedDialogueStarting;

    /// <summary>False between dialogues, and while a node has put the box away.</summary>
    public bool IsShown { get; private set; }

    /// <summary>A click fills the sentence or goes on.</summary>
    public bool CanClickOn =>
        IsShown && _box.Interactable && CurrentDialogue is { } dialogue && (IsTyping || dialogue.CanProgressDialogue());

    public override PanelID ID => PanelID.DialoguePanel;
    public PanelContainerFlags Flags => PanelContainerFlags.None;
    public bool BlockCancel => false;
    public bool BlockArchitectMode => true;
    public EGender LocalizationGender => CurrentDialogue?.CurrentSpeaker?.Gender ?? EGender.Male;

    static UIManager UI => GameManager.UIManager!;

    [OnlyAlive] DialogueSpot Spot => field = field.OrNull() ?? UI.GetInChildren<DialogueSpot>(includeInactive: true)!;

    public override void Initialize()
    {
        GameEventDispatcher.AddListener(GameEventType.DialogueStartRequest, OnDialogueStartRequest);
        InitializeLooks();
    }

    protected override void OnEnabled()
    {
        UIManager.AddFlagsProvider(this);
        Texts.LanguageChanged.Value.Add(Reword);
    }

    protected override void OnLateFrame()
    {
        GiveWay();
        ShareGamepad();
        UpdateBox();
        UpdatePrompts();
        _isSelectionSeen = EventSystem.Current.OrNull()?.Selected is { IsAlive: true } selected
            && selected.Get<Selectable>() is { LooksSelected: true };
    }

    protected override void OnDisabled()
    {
        Texts.LanguageChanged.Value.Remove(Reword);
        HidePrompts();
        ShowHint(null);
        UIManager.RemoveFlagsProvider(this);
        WorldMapManager.WorldMap?.RemoveMovementBlocker(this);
    }

    protected override void OnDestroyed() => SetCurrentDialogue(null);

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (context is not DialogueGameEvent request || !base.Open(id, context)) return false;
        if (!IsShown) EventSystem.SpendPress();
        (IsShown, _shouldCloseAtEndOfFrame) = (true, false);
        ActivateAppropriatePanelElements(request.IsRadioMessage);
        var isResumed = CurrentDialogue is { } running && !request.IsNewDialogue
            && (request.DialogueProperties ?? running.DialogueProperties) == running.DialogueProperties;
        if (isResumed) return true;
        // Before the start, which may pause the game or end the dialogue at once.
        if (request.IsNewDialogue) GameSpeedManager.SetFlag(GameSpeedFlags.Talk, true);
        StartDialogue(request);
        return true;
    }

    /// <summary>Puts the box away while the dialogue goes on.</summary>
    public void Hide()
    {
        IsShown = false;
        // The container may be in the middle of opening it.
        FinalUpdate.RegisterOneShot(CloseIfHidden);
    }

    /// <summary>The first click fills the sentence, the second goes on, or puts a line aside that waits for the player.</summary>
    public void DialogueClick()
    {
        if (CurrentDialogue is not { } dialogue || !IsShown || _currentPanelElements is not { } look) return;
        var isTyping = look.Typewriter.IsShowingText;
        if (!isTyping && !dialogue.CanProgressDialogue())
        {
            _putAside = (dialogue.CurrentNode!.Properties, dialogue.CurrentNode.CountConditionsMet());
            return;
        }
        _keepsKey |= IsObeyed;
        WorldMapManager.WorldMap?.ActivateForwardInputWait();
        if (Devices.LastUsed is DeviceKind.Mouse or DeviceKind.Touch) Spot.Place(WrackleInputManager.UIPosition);
        if (isTyping) look.Typewriter.Skip();
        else
        {
            AudioManager.PlayOneShot(_advanceSound);
            ProgressDialogue();
        }
    }

    public void ProgressDialogue()
    {
        if (CurrentDialogue is { } dialogue && dialogue.CanProgressDialogue()) Show(dialogue, dialogue.ProgressDialogue(this));
    }

    public void EndDialogue()
    {
        if (CurrentDialogue is not { } dialogue) return;
        dialogue.LeaveCurrentNode(this);
        End(dialogue.DialogueProperties, dialogue.Interactable);
    }

    public bool IsToBeContinued() => CurrentDialogue is { } dialogue && _queuedDialogueRequests.TryPeek(out var next)
        && next.DialogueProperties == dialogue.DialogueProperties;

    /// <summary>Of the running dialogue and of those that wait.</summary>
    public IEnumerable<IDialogueInteractable?> Askers =>
        _queuedDialogueRequests.Select(request => request.DialogueInteractable).Prepend(CurrentDialogue?.Interactable);

    /// <summary>What is being said and what waits for its turn.</summary>
    public IEnumerable<string> Passages => Askers.OfType<IDialogueInteractable>().Select(PassageOf);

    /// <summary>After a load all ask again, in whatever order, and a scene comes before those that wait.</summary>
    /// <param name="passages">Are heard first, in this order.</param>
    public void Arrange(List<string> passages)
    {
        DialogueGameEvent[] requests = [.. _queuedDialogueRequests.OrderBy(TurnOf)];
        _queuedDialogueRequests.Clear();
        foreach (var request in requests) _queuedDialogueRequests.Enqueue(request);

        int TurnOf(DialogueGameEvent request) => request.DialogueInteractable is { } asker
            && passages.IndexOf(PassageOf(asker)) is >= 0 and var turn ? turn : passages.Count;
    }

    static string PassageOf(IDialogueInteractable asker) =>
        $"{asker.DialogueProperties} {(asker.TryGetEntryPoint(out var entry) ? entry : null)}";

    public bool IsInteractableActiveOrQueued(IDialogueInteractable interactable) =>
        CurrentDialogue?.Interactable == interactable || IsInteractableQueued(interactable);

    public bool IsInteractableQueued(IDialogueInteractable interactable) =>
        _queuedDialogueRequests.Any(request => request.DialogueInteractable == interactable);

    void OnDialogueStartRequest(GameEvent? gameEvent)
    {
        if (gameEvent is not DialogueGameEvent request) return;
        if (!request.IsNewDialogue) UI.DisplayPanel(request);
        // Whoever waits for a dropped dialogue would wait for ever.
        else if (IsBusy && !request.Queue)
            request.DialogueInteractable?.OnDialogueResponse(DialogueResponseType.EndOfDialogue, null);
        else
        {
            _queuedDialogueRequests.Enqueue(request);
            if (request.DialogueInteractable is { } asker && WorldMapManager.WorldMap?.IsInScene(asker) == true)
                Arrange([PassageOf(asker)]);
            if (!IsBusy) ScheduleNextRequest();
        }
    }

    void ScheduleNextRequest()
    {
        _isQueuedDialogueStarting = true;
        // The panel itself is inactive while it waits, and could host nothing.
        Routines.Start(TriggerNextQueuedDialogueRequest(_queuedDialogueRequests.Peek().Delay), UI);
    }

    IEnumerator TriggerNextQueuedDialogueRequest(float delay)
    {
        yield return delay > 0 ? Wait.Seconds(delay) : null;
        while (MustWait(_queuedDialogueRequests.Peek())) yield return null;
        var request = _queuedDialogueRequests.Dequeue();
        if (request is { IsRepeat: false, DialogueInteractable: { } asker } && (asker.IsOutdated || asker.IsOver))
        {
            End(null, asker);
            yield break;
        }
        _isQueuedDialogueStarting = false;
        UI.DisplayPanel(request);
    }

    void StartDialogue(DialogueGameEvent request)
    {
        CurrentDialogue?.LeaveCurrentNode(this);
        SetCurrentDialogue(request.DialogueProperties);
        if (CurrentDialogue is not { } dialogue)
        {
            // Requests made in answer to this end must find the panel busy, as after any other dialogue.
            _isQueuedDialogueStarting = true;
            End(null, request.DialogueInteractable);
            return;
        }
        dialogue.SetIsRepeat(request.IsRepeat);
        dialogue.AcquireMainSpeaker(request.DialogueInteractable);
        Show(dialogue, request switch
        {
            { DialogueInteractable: { } asker } =>
                dialogue.PlayDialogueInteractable(asker, this, request.SpecificBranchEntryNode),
            { SpecificBranchEntryNode: { } entry } => dialogue.PlaySpecificDialogueBranch(entry, this),
            _ => dialogue.ProgressDialogue(this),
        });
        if (dialogue == CurrentDialogue) request.DialogueInteractable?.OnDialogueStarted();
    }

    void SetCurrentDialogue(DialogueTreeProperties? tree)
    {
        if (CurrentDialogue is not null) Texts.RemoveProvider(CurrentDialogue);
        CurrentDialogue = tree is null ? null : new(tree);
        _keepsKey = false;
        if (CurrentDialogue is null) return;
        Texts.AddProvider(CurrentDialogue);
        CurrentDialogue.OnCanProgressDialogue.Add(ShareGamepad);
    }

    void Show(Dialogue dialogue, bool isNodeEntered)
    {
        // A node that moved on by itself has ended the dialogue already.
        if (dialogue != CurrentDialogue) return;
        if (isNodeEntered) SetupCurrentDialogueNode(dialogue);
        else EndDialogue();
    }

    void End(DialogueTreeProperties? tree, IDialogueInteractable? interactable)
    {
        if (IsShown) EventSystem.SpendPress();
        ClearOptionEffects();
        ClearText();
        // A listener that fails mustn't leave the box on the screen for good.
        try { interactable?.OnDialogueResponse(DialogueResponseType.EndOfDialogue, CurrentDialogue); }
        catch (Exception error) { Log.Exception(error, this); }
        DialogueGameEvent.DispatchDialogueEnded(tree, IsToBeContinued());
        SetCurrentDialogue(null);
        GameSpeedManager.SetFlag(GameSpeedFlags.Talk, false);
        _isQueuedDialogueStarting = false;
        _shouldCloseAtEndOfFrame = !_queuedDialogueRequests.TryPeek(out var next) || next.Delay > 0;
        if (next is not null) ScheduleNextRequest();
        FinalUpdate.RegisterEndOfFrameOneShot(CloseAtEndOfFrame);
    }

    void CloseAtEndOfFrame()
    {
        if (!_shouldCloseAtEndOfFrame) return;
        _shouldCloseAtEndOfFrame = IsShown = false;
        _currentPanelElements?.Disable();
        _currentPanelElements = null;
        _container.Close();
    }

    void CloseIfHidden()
    {
        if (!IsShown) _container.Close();
    }
}

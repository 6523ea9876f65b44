using System.Collections;

namespace WrackleGame;

/// <summary>
/// The box in which people talk, at the foot of the screen. It plays one dialogue at a time. Those asked for meanwhile wait their
/// turn, and whoever speaks up by himself waits until the player isn't busy.
/// </summary>
public sealed partial class DialoguePanel : Panel, ILocalizationGenderProvider, IUIFlagsProvider
{
    [Authored] PanelContainer _container = null!;

    readonly List<DialogueGameEvent> _queuedDialogueRequests = [];
    bool _isQueuedDialogueStarting, _shouldCloseAtEndOfFrame;

    [OnlyAlive]
    public static DialoguePanel? Instance =>
        GameManager.UIManager is { } ui && ui.TryGetPanel(PanelID.DialoguePanel, out var panel) ? panel as DialoguePanel : null;

    public Dialogue? CurrentDialogue { get; private set; }

    /// <summary>A dialogue runs, or is about to.</summary>
    public bool IsBusy => CurrentDialogue is not null || _isQueuedDialogueStarting;

    /// <summary>False between dialogues, and while a node has put the box away.</summary>
    public bool IsShown { get; private set; }

    public override PanelID ID => PanelID.DialoguePanel;
    public PanelContainerFlags Flags => PanelContainerFlags.None;
    public bool BlockCancel => false;
    public bool BlockArchitectMode => true;
    public EGender LocalizationGender => CurrentDialogue?.CurrentSpeaker?.Gender ?? EGender.Male;

    /// <summary>Of the running dialogue and of those that wait.</summary>
    public IEnumerable<IDialogueInteractable?> Askers =>
        _queuedDialogueRequests.Select(request => request.DialogueInteractable).Prepend(CurrentDialogue?.Interactable);

    static UIManager UI => GameManager.UIManager!;

    /// <summary>Whoever builds, types, reads in a window, chooses in a menu or plans a course isn't spoken to.</summary>
    static bool IsPlayerBusy => WrackleInputManager.Front >= Front.Tool || EventSystem.Current?.EditedField.Exists() == true
        || Devices.IsPointerHeld || DPad.Instance is { IsMenuOpen: true } || RadialMenu.IsEnabled
        || WorldMapManager.WorldMap is { IsCoursePlanned: true };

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
        if (CurrentDialogue is { IsInRepeat: false, Interactable.IsOver: true }) EndDialogue();
        ShareKeys();
        UpdateArrow();
        UpdatePrompts();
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

    /// <summary>The first click fills the sentence, the second goes on.</summary>
    public void DialogueClick()
    {
        if (!CanClickOn) return;
        WorldMapManager.WorldMap?.ActivateForwardInputWait();
        if (IsTyping) _currentPanelElements!.Typewriter.Skip();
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
            _queuedDialogueRequests.Add(request);
            if (!IsBusy) ScheduleNextRequest();
        }
    }

    void ScheduleNextRequest()
    {
        _isQueuedDialogueStarting = true;
        // The panel itself is inactive while it waits, and could host nothing.
        Routines.Start(TriggerNextQueuedDialogueRequest(_queuedDialogueRequests[0].Delay), UI);
    }

    IEnumerator TriggerNextQueuedDialogueRequest(float delay)
    {
        yield return delay > 0 ? Wait.Seconds(delay) : null;
        DialogueGameEvent? next;
        while ((next = _queuedDialogueRequests.Find(CanBegin)) is null) yield return null;
        _queuedDialogueRequests.Remove(next);
        if (next is { IsRepeat: false, DialogueInteractable: { } asker } && (asker.IsOutdated || asker.IsOver))
        {
            End(null, asker);
            yield break;
        }
        _isQueuedDialogueStarting = false;
        UI.DisplayPanel(next);
    }

    /// <summary>Whoever wants to hear something again has asked for it, and hears it at once.</summary>
    static bool CanBegin(DialogueGameEvent request) => (request.IsRepeat || !IsPlayerBusy)
        && WorldMapManager.WorldMap?.WouldInterruptScene(request.DialogueInteractable) != true;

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
        if (CurrentDialogue is not null) Texts.AddProvider(CurrentDialogue);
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
        ClearOptionEffects();
        ClearText();
        // A listener that fails mustn't leave the box on the screen for good.
        try { interactable?.OnDialogueResponse(DialogueResponseType.EndOfDialogue, CurrentDialogue); }
        catch (Exception error) { Log.Exception(error, this); }
        DialogueGameEvent.DispatchDialogueEnded(tree, IsToBeContinued());
        SetCurrentDialogue(null);
        GameSpeedManager.SetFlag(GameSpeedFlags.Talk, false);
        _isQueuedDialogueStarting = false;
        _shouldCloseAtEndOfFrame = _queuedDialogueRequests is not [{ Delay: 0 }, ..];
        if (_queuedDialogueRequests.Count > 0) ScheduleNextRequest();
        FinalUpdate.RegisterEndOfFrameOneShot(CloseAtEndOfFrame);
    }

    void CloseAtEndOfFrame()
    {
        if (!_shouldCloseAtEndOfFrame) return;
        // Not between two talks: who clicks through them goes on.
        if (IsShown) EventSystem.SpendPress();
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

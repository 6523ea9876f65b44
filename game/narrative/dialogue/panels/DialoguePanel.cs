namespace WrackleGame;

/// <summary>
/// The box in which people talk, at the foot of the screen. It plays one dialogue at a time; the others wait their turn, and
/// nothing of them is there until then.
/// </summary>
public sealed partial class DialoguePanel : Panel, ILocalizationGenderProvider, IUIFlagsProvider
{
    enum BoxState
    {
        Closed,
        /// <summary>The box is open, also for one frame after a dialogue, so that the next one finds it so.</summary>
        Speaking,
        /// <summary>The box is hidden by a dialogue that goes on, as while the player names the town.</summary>
        PutAway,
    }

    [Authored] PanelContainer _container = null!;

    BoxState _state;

    [OnlyAlive]
    public static DialoguePanel? Instance =>
        GameManager.UIManager is { } ui && ui.TryGetPanel(PanelID.DialoguePanel, out var panel) ? panel as DialoguePanel : null;

    public Dialogue? CurrentDialogue { get; private set; }

    public bool IsShown => _state == BoxState.Speaking;

    public override PanelID ID => PanelID.DialoguePanel;
    public PanelContainerFlags Flags => PanelContainerFlags.None;
    public bool BlockCancel => false;
    public bool BlockArchitectMode => true;
    public EGender LocalizationGender => CurrentDialogue?.CurrentSpeaker?.Gender ?? EGender.Male;

    static UIManager UI => GameManager.UIManager!;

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
        UpdateAdvancePrompt();
    }

    protected override void OnDisabled()
    {
        Texts.LanguageChanged.Value.Remove(Reword);
        _advancePrompt.Hide();
        ShowHint(null);
        UIManager.RemoveFlagsProvider(this);
        WorldMapManager.WorldMap?.RemoveMovementBlocker(this);
    }

    protected override void OnDestroyed() => SetCurrentDialogue(null);

    public override bool Open(PanelID id, IPanelContext? context)
    {
        if (context is not DialogueGameEvent request || !base.Open(id, context)) return false;
        if (!IsShown) EventSystem.SpendPress();
        _state = BoxState.Speaking;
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
        _state = BoxState.PutAway;
        // The container may be in the middle of opening it.
        FinalUpdate.RegisterOneShot(CloseIfHidden);
    }

    /// <summary>The player clicks on the box: the first click fills the sentence, the second goes on.</summary>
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
        ClearOptionEffects();
        TellOfEnd(dialogue.DialogueProperties, dialogue.Interactable);
        SetCurrentDialogue(null);
        GameSpeedManager.SetFlag(GameSpeedFlags.Talk, false);
        StartNextTurn();
    }

    void StartDialogue(DialogueGameEvent request)
    {
        CurrentDialogue?.LeaveCurrentNode(this);
        SetCurrentDialogue(request.DialogueProperties);
        if (CurrentDialogue is not { } dialogue) return;
        ClearText();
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

    void CloseBox()
    {
        // Not between two talks: who clicks through them goes on.
        if (IsShown) EventSystem.SpendPress();
        _state = BoxState.Closed;
        _currentPanelElements?.Disable();
        _currentPanelElements = null;
        _container.Close();
    }

    void CloseIfHidden()
    {
        if (!IsShown) _container.Close();
    }
}

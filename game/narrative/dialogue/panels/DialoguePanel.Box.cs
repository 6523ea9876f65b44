/*
 * Fills the dialogue box and applies what a node's options demand of the game around it. One of
 * two looks, regular or radio, is current, and text, speaker and arrow go to that one.
 * `SetupCurrentDialogueNode` sets speaker and options for a node, while the nodes themselves hand
 * over sentences and answers. `ClearOptionEffects` undoes the options, and `Reword` repeats from
 * kept state what is on show.
 */
namespace WrackleGame;

// What the box shows, and what a node forbids while it is shown.
public sealed partial class DialoguePanel
{
    /// <summary>One look of the box.</summary>
    public sealed class PanelElements
    {
        [Authored] public Button Panel = null!;
        [Authored] public Label SpeakerName = null!;
        [Authored] public Image SpeakerPortrait = null!;
        [Authored] public PortraitDynamic LivePortrait = null!;
        [Authored] public Typewriter Typewriter = null!;
        [Authored] public Image ProgressArrow = null!;

        public void Enable() => Panel.SceneObject.SetActive(true);

        /// <summary>
        /// `Enable` doesn't bring the live portrait back: `ShowSpeaker` decides about it for the
        /// speaker at hand.
        /// </summary>
        public void Disable()
        {
            LivePortrait.Disable();
            LivePortrait.SceneObject.SetActive(false);
            Panel.SceneObject.SetActive(false);
        }
    }

    /// <summary>
    /// -1 has every bit set, so it stands for whichever layers there are.
    /// </summary>
    const UIElementsLayerID AllLayers = (UIElementsLayerID)(-1);

    [Authored] PanelElements _regularDialogueElements = null!, _radioMessageElements = null!;
    [Authored] ChildBehaviourCache<DialoguePlayerChoiceButton> _playerChoiceButtons = null!;
    [Authored] SelectableGroup _playerChoicesSelectableGroup = null!;
    [Authored] TermRef _speakerNameUnknown;
    [Authored] SoundEvent? _advanceSound;

    /// <summary>
    /// Null until a look is first activated; until then text and name read as empty and nothing
    /// counts as typing.
    /// </summary>
    PanelElements? _currentPanelElements;
    /// <summary>
    /// Kept beside the typewriter's text so that `Reword` can read the wording afresh.
    /// </summary>
    DialogueNodeSentenceProperties? _sentence;

    /// <summary>The talk has stopped time.</summary>
    public bool IsScene { get; private set; }

    /// <summary>The whole sentence in the box, also while it is being typed.</summary>
    public string Text => _currentPanelElements?.Typewriter.Text ?? "";

    public string SpeakerName => _currentPanelElements?.SpeakerName.Text ?? "";

    public bool IsTyping => _currentPanelElements?.Typewriter.IsShowingText ?? false;

    public bool IsRadioLook => _currentPanelElements == _radioMessageElements;

    /// <summary>
    /// The cache may hold more buttons than are in use, hence the cut at `Count`.
    /// </summary>
    public IEnumerable<DialoguePlayerChoiceButton> Choices => _playerChoiceButtons.Instances.Take(_playerChoiceButtons.Count);

    static bool IsMapOpen => WorldMapManager.WorldMap is { IsOpen: true };

    /// <summary>
    /// Hides again what the line hides: the chart has opened or closed, or a film has ended, and brought it back.
    /// </summary>
    public void HideLayersAgain()
    {
        if (!IsShown || CurrentDialogue?.CurrentDialoguePanelOptions is not { } options) return;
        if (options.BlockGameInputs) UI.SetGameInputsBlockerActive(true);
        UI.SetUILayersActive(options.HideUILayers, false);
    }

    public void SetDialogueText(DialogueNodeSentenceProperties sentence)
    {
        _sentence = sentence;
        _currentPanelElements?.Typewriter.Show(sentence.Text);
    }

    public void DisplayPlayerChoiceButtons(IReadOnlyList<DialogueNodePlayerChoicesProperties.PlayerChoice> choices,
        DialogueNodePlayerChoices node)
    {
        _playerChoiceButtons.Reset();
        // The index is the position in `choices`, by which the node later finds the branch: the
        // order must stay that of its properties.
        for (var i = 0; i < choices.Count; i++) _playerChoiceButtons.Get(active: true).Initialize(choices[i].Text, i, node);
        _playerChoiceButtons.Trim();
        _playerChoicesSelectableGroup.Enabled = true;
        // Comes after the buttons are made and trimmed, so the group starts from the present
        // answers with nothing selected.
        _playerChoicesSelectableGroup.Initialize(clearSelected: true);
    }

    public void ClearPlayerChoiceButtons()
    {
        _playerChoiceButtons.Reset();
        _playerChoiceButtons.Trim();
        _playerChoicesSelectableGroup.Enabled = false;
    }

    void InitializeLooks()
    {
        _playerChoicesSelectableGroup.Enabled = false;
        foreach (var look in new[] { _regularDialogueElements, _radioMessageElements })
        {
            look.Disable();
            look.Panel.Clicked.Add(DialogueClick);
            // Both looks are wired here, so changing between them later needs no new listeners.
            look.Typewriter.TextShown.Add(TryAutoShowPlayerChoices);
        }
    }

    void ActivateAppropriatePanelElements(bool isRadioMessage)
    {
        var look = isRadioMessage ? _radioMessageElements : _regularDialogueElements;
        // Successive lines in the same look don't switch the box off and on again.
        if (look == _currentPanelElements) return;
        _currentPanelElements?.Disable();
        _currentPanelElements = look;
        look.Enable();
    }

    /// <summary>
    /// Runs when a sentence is fully shown: if a question follows, its answers appear without
    /// another click.
    /// </summary>
    void TryAutoShowPlayerChoices()
    {
        if (CurrentDialogue is { } dialogue && dialogue.IsNextNodePlayerChoices()) dialogue.TryProgressToPlayerChoices(this);
    }

    /// <summary>
    /// Needs a dialogue that has panel options. A look should be active already, because
    /// `ShowSpeaker` skips its work without one while the options are applied all the same.
    /// </summary>
    void SetupCurrentDialogueNode(Dialogue dialogue)
    {
        var options = dialogue.CurrentDialoguePanelOptions!;
        ShowSpeaker(options, dialogue.CurrentSpeaker);
        ApplyOptions(options);
        foreach (var excluded in _container.ExcludedPanels) UI.ClosePanel(excluded);
    }

    void ShowSpeaker(DialoguePanelOptions options, AgentDescriptor? speaker)
    {
        if (_currentPanelElements is not { } look) return;
        // The override wins, then the speaker's own name, then the term for an unknown speaker.
        look.SpeakerName.Text = options.SpeakerNameOverride.HasText
            ? options.SpeakerNameOverride.Text
            : speaker?.Name ?? _speakerNameUnknown.Text;
        // At most one portrait shows. An override sprite is the still one; without it the speaker
        // is shown live; with portraits turned off, or neither sprite nor speaker, both are
        // hidden.
        var still = options.ShowSpeakerPortrait ? options.SpeakerPortraitOverride : null;
        look.SpeakerPortrait.Sprite = still;
        look.SpeakerPortrait.SceneObject.SetActive(still is not null);
        var live = options.ShowSpeakerPortrait && still is null ? speaker : null;
        look.LivePortrait.SceneObject.SetActive(live is not null);
        if (live is null) look.LivePortrait.Disable();
        else look.LivePortrait.Enable(live, options.SpeakerPortraitActivity);
    }

    /// <summary>
    /// Pause, input blocker and movement blocker follow the line both ways. Layers are only
    /// switched off here, so what one line hides stays hidden for the next until
    /// `ClearOptionEffects`.
    /// </summary>
    void ApplyOptions(DialoguePanelOptions options)
    {
        SetPaused(options.PauseGame);
        UI.SetGameInputsBlockerActive(options.BlockGameInputs);
        // Blocking the game's inputs holds the town as well, even if `BlockTownMovement` is not
        // set.
        if (options.BlockGameInputs || options.BlockTownMovement) WorldMapManager.WorldMap?.AddMovementBlocker(this);
        else WorldMapManager.WorldMap?.RemoveMovementBlocker(this);
        if (options.BlockUILayersInputs != 0) UI.SetUILayersInteractable(options.BlockUILayersInputs, false);
        UI.SetUILayersActive(options.HideUILayers, false);
        ShareKeys();
    }

    void ClearOptionEffects()
    {
        SetPaused(false);
        UI.SetGameInputsBlockerActive(false);
        WorldMapManager.WorldMap?.RemoveMovementBlocker(this);
        UI.SetUILayersInteractable(AllLayers, true);
        UI.SetUILayersActive(AllLayers, true);
    }

    void SetPaused(bool isPaused)
    {
        // Keeps pausing and unpausing in pairs. Two paused lines in a row pause once and are ended
        // by one unpause, and clearing a talk that never paused doesn't unpause the game.
        if (isPaused == IsScene) return;
        IsScene = isPaused;
        if (isPaused) UI.PauseGame(UIState.Paused);
        else UI.UnpauseGame(UIState.Paused);
    }

    void UpdateArrow()
    {
        if (_currentPanelElements is not { } look) return;
        // `CanClickOn` is also true during typing, when a click merely fills the sentence; the
        // arrow waits until a click would go on.
        look.ProgressArrow.SceneObject.SetActive(CanClickOn && !IsTyping);
        // Opacity swings between 0.5 and 1, about once in 1.26 seconds (2π / 5). Unscaled time
        // keeps it moving while the talk has stopped the game.
        look.ProgressArrow.Color = Color.White with { A = 0.75f + 0.25f * (float)Math.Sin(Clock.UnscaledNow * 5) };
    }

    void ClearText()
    {
        // Forgotten along with the text, or `Reword` would put the old line back into an emptied
        // box.
        _sentence = null;
        _currentPanelElements?.Typewriter.Clear();
    }

    /// <summary>Says the line again in another language, or for another device.</summary>
    void Reword()
    {
        if (CurrentDialogue is not { CurrentNode: { } node } dialogue) return;
        // A question leaves the sentence before it in the box, so line and answers may both need
        // new words. `DisplayPlayerChoiceButtons` builds the answers anew, which also clears the
        // selection.
        if (_sentence is not null) _currentPanelElements?.Typewriter.Replace(_sentence.Text);
        ShowSpeaker(node.DialoguePanelOptions, dialogue.CurrentSpeaker);
        if (node is DialogueNodePlayerChoices choices) DisplayPlayerChoiceButtons(choices.Properties.Choices, choices);
    }
}

namespace WrackleGame;

// Whose the gamepad is while somebody speaks, and what the hints say about it.
public sealed partial class DialoguePanel
{
    const PanelContainerFlags TakesSubmit = PanelContainerFlags.BlockCursorContext | PanelContainerFlags.BlockDrifterOverview
        | PanelContainerFlags.BlockNotificationHandler;
    const PanelContainerFlags TakesGamepad = TakesSubmit | PanelContainerFlags.BlockDPadInput;

    /// <summary>For talks that take the place of the bottom bar, and of the hints above it.</summary>
    [Authored] CtlmapActionInfoBar _hints = null!;

    readonly CtlmapAction _continue = new(CtlmapConsts.Action.UISubmit, new("Prompt_Continue"));
    readonly CtlmapAction _choose = new(CtlmapConsts.Action.UISubmit, new("Hint_Choose"));
    CtlmapAction? _hint;
    bool _isSelectionSeen;

    /// <summary>The player has read the line and gone on to something: it doesn't ask for the gamepad again.</summary>
    bool _isRead;

    /// <summary>He has gone on in this talk with the button that the box had then. It stays the talk's to the end.</summary>
    bool _keepsKey;

    bool IsChoosing => CurrentDialogue?.CurrentNode is DialogueNodePlayerChoices;

    /// <summary>Any line of a lesson may tell the player to press something, and so does one that waits for his deed.</summary>
    bool LeavesButtons => CurrentDialogue?.CurrentNode is DialogueNodeSentence line
        && (LeavesDockInSight || !line.AreProgressConditionsMet());

    bool ILeavesButtons.LeavesButtons => LeavesButtons;

    /// <summary>It explains the very button that goes on in a talk: whoever tries that and misses keeps the line.</summary>
    bool ExplainsPicking => _sentence?.Names(CtlmapConsts.Action.Interact) == true;

    /// <summary>The gamepad is for what the player has opened, taken in hand or aims at, and another button goes on.</summary>
    bool IsObeyed => LeavesButtons && WrackleInputManager.IsJoystick && !IsMapOpen
        && (_isRead || ExplainsPicking || HasInHand || HasOpenedPanel);

    static bool HasInHand =>
        GameManager.CursorManager?.Properties is not null || DPad.Instance is { IsMenuOpen: true } || RadialMenu.IsEnabled;

    /// <summary>He goes on or answers with it. The line has its button, unless the player is at what it asks for.</summary>
    bool TakesButton =>
        CurrentDialogue is { } dialogue && (IsChoosing || dialogue.CanProgressDialogue()) && !IsObeyed;

    /// <summary>What is open rests meanwhile. Beside a line of a lesson the player goes on pressing the town's buttons.</summary>
    public bool HasGamepad => IsShown && _box.Interactable && TakesButton && (!LeavesButtons || HasOpenedPanel);

    bool HasOpenedPanel =>
        UI.OpenPanels.Exists(open => open != _container && open.Flags.HasFlag(PanelContainerFlags.BlockCursorContext));

    /// <summary>
    /// Enter goes on in the talk, unless the player has led a selection elsewhere: what he clicked last isn't pressed again.
    /// </summary>
    public void TakeSubmit()
    {
        if (EventSystem.Current is not { } events || _isSelectionSeen) return;
        if (_boxSelectableGroup is { Enabled: true, HasFocus: true }) events.Select(_currentPanelElements?.Panel.SceneObject);
    }

    void ShareGamepad()
    {
        _isRead |= IsObeyed && !IsTyping && (HasInHand || HasOpenedPanel);
        var isTaken = TakesButton;
        // The buttons that a line tells the player to press work while he reads it.
        var taken = !isTaken ? PanelContainerFlags.None : LeavesButtons ? TakesSubmit : TakesGamepad;
        // Time runs on, and the button that stops it goes on working.
        if (isTaken && !UIManager.IsWindowOpen) taken |= PanelContainerFlags.ExemptGameSpeed;
        _container.SetFlags(taken);
        var isHinted = isTaken && IsShown && _box.Interactable && WrackleInputManager.IsJoystick;
        ShowHint(!isHinted ? null : IsChoosing ? _choose : _continue);
        _hints.SceneObject.SetActive(!IsMapOpen && !UI.IsUILayerActive(UIElementsLayerID.BottomBar_Game));
    }

    void ShowHint(CtlmapAction? hint)
    {
        if (hint == _hint) return;
        if (_hint is not null) UIManager.RemoveActionInfoFromContext(this, _hint);
        if (hint is not null) UIManager.AddCtlmapActionInfoToContext(this, hint);
        _hint = hint;
    }
}

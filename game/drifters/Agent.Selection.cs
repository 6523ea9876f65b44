/*
 * Handles what the pointer does to a drifter: choosing, letting go, hovering and asking for the
 * tooltip. InitializeSelection ties the handlers to the SelectionLink, whose signals then drive
 * them. Choosing a drifter first tries to start a waiting quest, and the drifter's panel opens
 * only if there is neither such a quest nor a talk objective. Changes that concern the drifter's
 * message go out as AgentMessageUpdated.
 */
namespace WrackleGame;

/// <summary>The drifter under the pointer, and what it has to say.</summary>
public sealed partial class Agent : ISelectable, ITooltipProvider, IDialogueContextProvider
{
    /// <summary>A quest wants the player to talk to this drifter.</summary>
    public bool HasActiveTalkObjective { get; private set; }

    public Signal OnSelectedEvent { get; } = new();
    public Signal OnDeselectedEvent { get; } = new();

    public ObjectType ObjectType => ObjectType.Agent;

    public DialogueTreeProperties? DialogueProperties => Descriptor.DialogueProperties;

    public IReadOnlyList<DialogueTriggerType>? SupportedTriggers => null;

    public bool IsObjectInContext(object? target, DialogueTriggerType triggerType) => false;

    public string GetTooltip(TooltipBuilder tooltipBuilder) => Name;

    public bool HasQuestToStart() => Descriptor.HasQuestToStart();

    public bool ReturnHasMessageQueued() => HasActiveTalkObjective;

    /// <summary>
    /// The news goes out on every call, even when the value stays the same.
    /// </summary>
    public void SetHasActiveTalkObjective(bool hasObjective)
    {
        HasActiveTalkObjective = hasObjective;
        AgentEvent.Dispatch(GameEventType.AgentMessageUpdated, this);
    }

    /// <summary>
    /// On success it listens for the end of the dialogue, so that the message state is announced
    /// again then; OnDialogueEnded takes the listener off.
    /// </summary>
    public bool TryStartAssociatedQuest()
    {
        if (!StoryManager.TryStartPendingQuest(this)) return false;
        GameEventDispatcher.AddListener(GameEventType.DialogueEnded, OnDialogueEnded);
        return true;
    }

    /// <summary>A drifter always says hello, also when chosen without a sound.</summary>
    public void OnSelected(bool playSelectionSound)
    {
        if (!IsAlive || !InPlayerCommunity()) return;
        AudioManager.Say(this, static voice => voice.HelloSounds);
        // The quest is tried first, since starting it is a side effect that must happen even when
        // a talk objective keeps the panel shut.
        if (!TryStartAssociatedQuest() && !HasActiveTalkObjective) GameManager.UIManager?.DisplayPanel(this);
        OnSelectedEvent.Raise();
        AgentEvent.Dispatch(GameEventType.AgentSelected, this);
    }

    /// <summary>
    /// Doesn't ask whether the drifter lives: KillAgent deselects after IsAlive has turned false,
    /// and panel, path and outline have to go then too.
    /// </summary>
    public void OnDeselected()
    {
        GameManager.UIManager?.CloseDrifterPanel();
        ShowPath(false);
        _outlineRenderer.ResetHighlightOutline();
        OnDeselectedEvent.Raise();
        AgentEvent.Dispatch(GameEventType.AgentDeselected, this);
    }

    public void OnUnderCursor() => CursorManager.SetCursorState(IsAlive ? CursorState.Select : CursorState.Normal);

    public void OnShowTooltip()
    {
        if (IsAlive && InPlayerCommunity()) TooltipPanel.ShowTooltip(this, true);
    }

    /// <summary>The line along the way that the drifter has before it.</summary>
    public void ShowPath(bool isShown)
    {
        if (_navigator.Enabled) _navigator.LineRenderer.EnablePathVisuals(isShown);
    }

    /// <summary>
    /// Run once from Initialize. JoinCommunity later changes the link's type to CommunityMember for
    /// the player's own people.
    /// </summary>
    void InitializeSelection()
    {
        _selectionCollider.Initialize(SceneObject);
        SelectionLink.SetObjectToSelect(SceneObject, ObjectType.Agent);
        SelectionLink.OnSelected.Add(OnSelected);
        SelectionLink.OnDeselected.Add(OnDeselected);
        SelectionLink.OnCursorStay.Add(OnUnderCursor);
        SelectionLink.OnShowTooltip.Add(OnShowTooltip);
    }

    void OnDialogueEnded(GameEvent? gameEvent)
    {
        AgentEvent.Dispatch(GameEventType.AgentMessageUpdated, this);
        GameEventDispatcher.RemoveListener(GameEventType.DialogueEnded, OnDialogueEnded);
    }
}

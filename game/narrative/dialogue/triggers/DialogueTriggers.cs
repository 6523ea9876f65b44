/*
 * Fires the dialogues of one owner, either when a game event concerns that owner or when
 * TriggerDialogue is called. Initialize must come first: it stores the provider, which supplies
 * the context and decides whether an event's object belongs to it. A fired trigger stays in
 * _triggeredDialogues and can't fire again while it is there; OnDialogueEnded takes out the
 * repeatable ones that have finished. PersistentData carries the once-only ones over into a save.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The dialogue triggers of one owner. Each rests while its dialogue runs, a once-only one for good.</summary>
public sealed class DialogueTriggers
{
    /// <summary>The once-only triggers that have fired.</summary>
    [Serializable]
    public sealed class PersistentData(DialogueTriggers set)
    {
        /// <summary>
        /// Repeatable triggers are left out, so one that was running when the data was made is free
        /// again after Restore.
        /// </summary>
        readonly List<ushort> _triggeredTriggersIDs =
            [.. set._triggeredDialogues.Where(trigger => trigger.TriggerOnlyOnce).Select(trigger => trigger.UniqueID)];

        public void Restore(DialogueTriggers target)
        {
            target._triggeredDialogues.Clear();
            // Ids that no trigger has any more are skipped.
            foreach (var id in _triggeredTriggersIDs)
                if (target.TryFindTrigger(id, out var trigger)) target._triggeredDialogues.Add(trigger);
        }
    }

    /// <summary>
    /// These three share the AgentSelected event; the provider tells which of them fits the agent.
    /// </summary>
    static readonly DialogueTriggerType[] DrifterSelections =
    [
        DialogueTriggerType.OnAgentSelected, DialogueTriggerType.OnAgentFromPlayerCommunitySelected,
        DialogueTriggerType.OnOutsiderAgentSelected,
    ];

    [Authored] List<DialogueTrigger> _triggers = [];

    readonly HashSet<DialogueTrigger> _triggeredDialogues = [];
    readonly GameEventListeners _listeners = new();
    IDialogueContextProvider? _contextProvider;

    public IReadOnlyList<DialogueTrigger> Triggers => _triggers;

    public void Initialize(IDialogueContextProvider provider)
    {
        // Must precede the loop, whose filter checks each type against the provider's talk. Types
        // without a valid passage get no listener.
        _contextProvider = provider;
        foreach (var type in (provider.SupportedTriggers ?? []).Where(HasDialogueAssigned))
        {
            if (DrifterSelections.Contains(type)) Listen(GameEventType.AgentSelected, OnAgentSelected);
            else if (type == DialogueTriggerType.OnLandmarkSelected) Listen(GameEventType.LandmarkSelected, OnLandmarkSelected);
            else if (type == DialogueTriggerType.OnBuildableSelected)
                Listen(GameEventType.BuildableSelected, OnBuildableSelected);
            else if (type == DialogueTriggerType.OnLandmarkRegionEntered)
                Listen(GameEventType.RegionEntered, OnLandmarkRegionEntered);
            else if (type == DialogueTriggerType.OnWrackleItemSalvaged)
                Listen(GameEventType.WrackleItemSalvage, OnWrackleItemSalvaged);
        }
    }

    public void Uninitialize()
    {
        // The fired triggers are kept, so a once-only one stays spent when the set is initialized
        // again.
        _contextProvider = null;
        _listeners.RemoveAll();
    }

    public bool HasDialogueAssigned(DialogueTriggerType type) =>
        Find(type)?.ValidateDialogue(_contextProvider?.DialogueProperties) ?? false;

    public bool HasActiveDialogue() =>
        DialoguePanel.Instance is { } panel && _triggers.Exists(panel.IsInteractableActiveOrQueued);

    public bool HasActiveDialogue(DialogueTriggerType type) =>
        DialoguePanel.Instance is { } panel && Find(type) is { } trigger && panel.IsInteractableActiveOrQueued(trigger);

    public bool TryFindTrigger(ushort id, [NotNullWhen(true)] out DialogueTrigger? trigger) =>
        (trigger = _triggers.Find(candidate => candidate.UniqueID == id)) is not null;

    /// <summary>True when there is a trigger of the type, also one that rests.</summary>
    public bool TriggerDialogue(DialogueTriggerType type, Action<DialogueResponseType, Dialogue?>? callback = null)
    {
        // Fails without a trigger of the type or a living provider; the callback is then not
        // called.
        if (Find(type) is not { } trigger || !TryGetProvider(out var provider)) return false;
        // Add returns false for a trigger that rests. It counts as handled, yet nothing is played
        // and the callback is not called.
        if (!_triggeredDialogues.Add(trigger)) return true;
        // Listening starts before the request, so that an end sent during it is not missed.
        Listen(GameEventType.DialogueEnded, OnDialogueEnded);
        trigger.Trigger(provider, callback);
        // A request that was dropped has ended already.
        OnDialogueEnded(null);
        return true;
    }

    /// <summary>
    /// Of several triggers with the same type only the first in the list is found, and so only that
    /// one can fire.
    /// </summary>
    public DialogueTrigger? Find(DialogueTriggerType type) => _triggers.Find(trigger => trigger.TriggerType == type);

    bool TryGetProvider([NotNullWhen(true)] out IDialogueContextProvider? provider)
    {
        provider = _contextProvider;
        if (provider is null)
            Log.Warning("Trying to trigger a dialogue while DialogueTriggers is uninitialized. "
                + "If this is caused by the tutorial this warning can be ignored.");
        else if (provider is IAlive owner && !owner.Exists())
        {
            Log.Exception(new ArgumentException(
                "Context provider for dialogue triggers is null! Uninitializing DialogueTriggers to avoid further errors."));
            // An owner that is gone can't give a context any more, so the listeners are dropped
            // with it and later events do nothing.
            Uninitialize();
            provider = null;
        }
        return provider is not null;
    }

    void Listen(GameEventType type, Action<GameEvent?> listener) => _listeners.AddOnce(type, listener);

    /// <summary>
    /// A null target, as from an event of another kind, is no match. True also for a trigger that
    /// rests, as in TriggerDialogue.
    /// </summary>
    bool TryTriggerFor(object? target, DialogueTriggerType type) =>
        target is not null && _contextProvider?.IsObjectInContext(target, type) == true && TriggerDialogue(type);

    void OnAgentSelected(GameEvent? gameEvent)
    {
        var drifter = (gameEvent as AgentEvent)?.Agent;
        // No early exit: one selection may fire a trigger of each type that fits.
        foreach (var type in DrifterSelections) TryTriggerFor(drifter, type);
    }

    void OnLandmarkSelected(GameEvent? gameEvent) =>
        TryTriggerFor((gameEvent as LandmarkNotificationEvent)?.LandmarkBehaviour, DialogueTriggerType.OnLandmarkSelected);

    void OnBuildableSelected(GameEvent? gameEvent) =>
        TryTriggerFor((gameEvent as BuildableEvent)?.Buildable, DialogueTriggerType.OnBuildableSelected);

    void OnWrackleItemSalvaged(GameEvent? gameEvent) =>
        TryTriggerFor((gameEvent as ItemEvent)?.ItemProperties, DialogueTriggerType.OnWrackleItemSalvaged);

    void OnLandmarkRegionEntered(GameEvent? gameEvent)
    {
        // Stops at the first landmark that matches. As a resting trigger counts as a match, the
        // landmarks after it are then not tried.
        if (!WorldManager.TryReturnCurrentRegion(out var region)) return;
        foreach (var landmark in region.Landmarks)
            if (TryTriggerFor(landmark.LandmarkBehaviour, DialogueTriggerType.OnLandmarkRegionEntered)) return;
    }

    /// <summary>
    /// Runs at the end of any dialogue, so each trigger's own flag decides. A once-only trigger
    /// stays in the set even when it has finished, which is what keeps it from firing twice.
    /// </summary>
    void OnDialogueEnded(GameEvent? gameEvent) =>
        _triggeredDialogues.RemoveWhere(trigger => !trigger.TriggerOnlyOnce && trigger.EndOfDialogueReceived);
}

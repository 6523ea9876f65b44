namespace WrackleGame;

/// <summary>
/// Makes a part of the UI a button with a shortcut. It can be used while every requirement on its object is met; the first one
/// that isn't says why not.
/// </summary>
public class UIInteractable : SceneBehaviour
{
    public const int NoAction = -1;

    [Authored] ActionBase? _action;
    [Authored] bool _subscribeToEventTrigger = true;
    [Authored] UIEvent.Type _eventType;
    /// <summary>Greyed with it; by itself the control on the same object.</summary>
    [Authored] Selectable? _linkedSelectable;
    /// <summary>Where the shortcut does nothing; a click always works.</summary>
    [Authored] UIState[] _uIStateShortcutFilters = [UIState.Paused, UIState.Typing, UIState.Map];
    [Authored] ActionRef _ctlmapAction;
    /// <summary>Works it with a gamepad's button, and shows which one.</summary>
    [Authored] CtlmapInteractable? _ctlmapInteractable;

    AudioUIPlayer? _audioPlayer;
    UIInteractableRequirementBase[] _requirements = [];
    bool _isInteractable;

    /// <summary>After the sound and the event, before the action.</summary>
    public Signal Triggered { get; } = new();

    public virtual int CtlmapAction => _ctlmapAction;

    /// <summary>What the player still lacks; empty while it can be used.</summary>
    public TermRef NonInteractableTooltipMessage { get; set; }

    public bool IsInteractable
    {
        get => _isInteractable;
        set
        {
            _isInteractable = value;
            if (_linkedSelectable.Exists()) _linkedSelectable.Interactable = value;
            if (_ctlmapInteractable.Exists()) _ctlmapInteractable.Enabled = value;
        }
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        _audioPlayer = Get<AudioUIPlayer>();
        if (!_linkedSelectable.Exists()) _linkedSelectable = Get<Selectable>();
        _requirements = [.. SceneObject.Components.ToArray().OfType<UIInteractableRequirementBase>()];
        foreach (var requirement in _requirements) requirement.ChangedEvent.Add(RequirementChangedEvent);
        _ctlmapInteractable.OrNull()?.ButtonUpEvent.Add(OnClick);
        if (_subscribeToEventTrigger) Subscribe();
    }

    protected override void OnStarted() => RequirementChangedEvent();

    protected override void OnFrame()
    {
        if (_uIStateShortcutFilters.Contains(UIManager.State)) return;
        if (!IsInteractable) AnswerShortcut();
        else if (WrackleInputManager.GetButtonUp(_ctlmapAction)) Interact();
    }

    /// <summary>Answers the shortcut of what can't be used yet.</summary>
    protected void AnswerShortcut()
    {
        if (WrackleInputManager.GetButtonDown(CtlmapAction)) SayWhyNot();
    }

    /// <summary>For whoever pressed something else that does the same.</summary>
    public void SayWhyNot()
    {
        if (!IsInteractable && NonInteractableTooltipMessage.HasText)
            Get<UIInteractableNonInteractableTooltip>().OrNull()?.AnswerKey();
    }

    /// <summary>A button tells of clicks and of a gamepad's submit alike; anything else of clicks.</summary>
    protected virtual void Subscribe()
    {
        if (TryGet<Button>(out var button)) button.Clicked.Add(OnClick);
        else this.GetOrAddComponent<EventTrigger>()[TriggerKind.PointerClick].Add(OnPointerClick);
    }

    /// <summary>Whoever calls it has asked <see cref="IsInteractable"/>.</summary>
    public virtual void Interact()
    {
        if (_audioPlayer.Exists()) _audioPlayer.Play();
        UIEvent.Dispatch(_eventType);
        Triggered.Raise();
        _action?.Trigger();
    }

    void OnPointerClick(UiEvent e)
    {
        if (e is PointerEvent { Button: MouseButton.Left }) OnClick();
    }

    void OnClick()
    {
        if (IsInteractable) Interact();
    }

    void RequirementChangedEvent()
    {
        var unmet = Array.Find(_requirements, requirement => requirement.Exists() && !requirement.IsMet);
        NonInteractableTooltipMessage = unmet.Exists() ? unmet.TooltipMessage : default;
        IsInteractable = !unmet.Exists();
    }
}

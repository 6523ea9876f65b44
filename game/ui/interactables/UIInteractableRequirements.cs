namespace WrackleGame;

/// <summary>One condition under which the <see cref="UIInteractable"/> beside it can be used.</summary>
public abstract class UIInteractableRequirementBase : SceneBehaviour
{
    [Authored] TermRef _tooltipMessage;

    bool _isMet;

    /// <summary>Why the player can't do it yet.</summary>
    public TermRef TooltipMessage => _tooltipMessage;

    public Signal ChangedEvent { get; } = new();

    public bool IsMet
    {
        get => _isMet;
        protected set
        {
            if (_isMet == value) return;
            _isMet = value;
            ChangedEvent.Raise();
        }
    }

    protected abstract bool ReturnIsMet();

    protected void Check(GameEvent? gameEvent = null) => IsMet = ReturnIsMet();
}

/// <summary>Nothing on the screen forbids the architect's mode.</summary>
public sealed class UIInteractableAllowArchitectModeRequirement : UIInteractableRequirementBase
{
    protected override bool ReturnIsMet() => UIManager.AllowArchitectMode;

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.UIBlockersUpdated, Check);
        Check();
    }

    protected override void OnDisabled() => GameEventDispatcher.RemoveListener(GameEventType.UIBlockersUpdated, Check);
}

/// <summary>There is something in the quest log. Once there was, the log can always be opened.</summary>
public sealed class UIInteractableQuestRequirement : UIInteractableRequirementBase
{
    protected override bool ReturnIsMet() => IsMet || GameManager.UIManager is { } ui && ui.CanDisplayPanel(PanelID.QuestLogPanel);

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.QuestStarted, Check);
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, Check);
        Check();
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.QuestStarted, Check);
        GameEventDispatcher.RemoveListener(GameEventType.QuestUpdated, Check);
    }
}

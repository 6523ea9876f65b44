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

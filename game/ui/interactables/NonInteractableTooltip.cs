namespace WrackleGame;

/// <summary>Says why something greyed can't be used: in its tooltip and, at once, in answer to a click.</summary>
public abstract class NonInteractableTooltipBase : UiElement, IPointerClickHandler, IPointerExitHandler
{
    /// <summary>Left out, the tooltip beside it has the reason.</summary>
    [Authored] TermRef _message;

    // A button may grey itself when it is pressed. That press was no vain one, and needs no excuse.
    bool _wasInteractable;

    protected abstract bool Interactable { get; }

    /// <summary>What code knows better than the authored message. An empty answer leaves that as it is.</summary>
    public Func<string>? ExactReason { get; set; }

    /// <summary>Empty while it can be used, and where the tooltip beside it has the reason.</summary>
    public string Reason
    {
        get
        {
            if (Interactable) return "";
            // The arrows of a greyed list are grey for the list's reason.
            var outer = Transform.Parent.OrNull()?.SceneObject.Get<NonInteractableTooltipBase>().OrNull();
            var message = outer is { Interactable: false } ? outer._message : TryGetMessage(out var found) ? found : _message;
            return (ExactReason?.Invoke()).GetOrDefault(message.Text);
        }
    }

    protected override void OnCreated() => this.GetOrAddComponent<Tooltip>();

    /// <summary>A better reason than the authored one.</summary>
    protected virtual bool TryGetMessage(out TermRef message)
    {
        message = default;
        return false;
    }

    public void OnPointerClick(PointerEvent e)
    {
        if (Interactable || _wasInteractable) return;
        var reason = Reason.GetOrDefault(TooltipPanel.FormatTooltip(Get<Tooltip>()) ?? "");
        TooltipPanel.DisplayErrorTooltip(this, e.Position, reason);
    }

    /// <summary>Answers a key that does the same as the control.</summary>
    public void AnswerKey()
    {
        var middle = RectTransform.ScreenRect.Center;
        TooltipPanel.DisplayErrorTooltip(this, new(middle.X, middle.Y), Reason, isPointedAt: false);
    }

    public void OnPointerExit(PointerEvent e) => TooltipPanel.LeaveErrorTooltip(this);

    protected override void OnDisabled() => TooltipPanel.CloseErrorTooltip(this);

    protected override void OnLateFrame()
    {
        _wasInteractable = Interactable;
        if (_wasInteractable) TooltipPanel.CloseErrorTooltip(this);
    }
}

public sealed class NonInteractableTooltip : NonInteractableTooltipBase
{
    [Authored] Selectable? _selectable;

    protected override bool Interactable => _selectable.Exists() && _selectable.IsInteractable();

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!_selectable.Exists()) _selectable = Get<Selectable>();
    }
}

/// <summary>Names the first requirement that isn't met.</summary>
public sealed class UIInteractableNonInteractableTooltip : NonInteractableTooltipBase
{
    [Authored] UIInteractable? _uiInteractable;

    protected override bool Interactable => _uiInteractable is { IsAlive: true, IsInteractable: true };

    protected override void OnCreated()
    {
        base.OnCreated();
        if (!_uiInteractable.Exists()) _uiInteractable = Get<UIInteractable>();
    }

    protected override bool TryGetMessage(out TermRef message)
    {
        message = _uiInteractable.Exists() ? _uiInteractable.NonInteractableTooltipMessage : default;
        return message.HasText;
    }
}

/*
 * Sends each pointer event of its element to one of two triggers, chosen at that moment by whether
 * the target is alive and interactable. A trigger compares the event with its authored show and
 * hide events and then passes itself to TooltipPanel. Every frame the trigger for the opposite
 * state is hidden, so a tooltip doesn't outlast a change of state; the other one waits for its own
 * show event.
 */
namespace WrackleGame;

/// <summary>One tooltip for as long as its <see cref="UIInteractable"/> can be used and another while it can't.</summary>
public sealed class UIInteractableTooltip
    : UiElement, IPointerEnterHandler, IPointerExitHandler, IPointerMoveHandler, IPointerClickHandler
{
    public enum PointerEvents { None = 0, PointerEnter = 1, PointerExit = 2, PointerMove = 3, PointerClick = 4 }

    [Authored] UIInteractable? _target;
    [Authored] TooltipTrigger _interableTooltip = new();
    [Authored] TooltipTrigger _nonInteractableTooltip = new();

    /// <summary>
    /// A missing or dead target fails the pattern too and counts as not usable.
    /// </summary>
    bool IsUsable => _target is { IsAlive: true, IsInteractable: true };

    protected override void OnCreated()
    {
        if (!_target.Exists()) _target = Get<UIInteractable>();
        // Without a target, authored or on the same object, the component switches itself off.
        Enabled = _target.Exists();
        var action = _target.OrNull()?.CtlmapAction ?? UIInteractable.NoAction;
        (_interableTooltip.ActionId, _nonInteractableTooltip.ActionId) = (action, action);
    }

    /// <summary>
    /// The choice is the reverse of that in OnPointerEvent: while the target is usable, the tooltip
    /// for the unusable state is closed.
    /// </summary>
    protected override void OnFrame() => (IsUsable ? _nonInteractableTooltip : _interableTooltip).HideTooltip();

    protected override void OnDisabled()
    {
        _interableTooltip.HideTooltip();
        _nonInteractableTooltip.HideTooltip();
    }

    void OnPointerEvent(PointerEvents kind, PointerEvent e) =>
        (IsUsable ? _interableTooltip : _nonInteractableTooltip).OnPointerEvent(kind, e);

    public void OnPointerEnter(PointerEvent e) => OnPointerEvent(PointerEvents.PointerEnter, e);

    public void OnPointerExit(PointerEvent e) => OnPointerEvent(PointerEvents.PointerExit, e);

    public void OnPointerMove(PointerEvent e) => OnPointerEvent(PointerEvents.PointerMove, e);

    public void OnPointerClick(PointerEvent e) => OnPointerEvent(PointerEvents.PointerClick, e);

    public sealed class TooltipTrigger : ITooltipProvider
    {
        [Authored] TermRef _text;
        [Authored] bool _delayed = true;
        /// <summary>In the bubble for reasons, not beside the pointer.</summary>
        [Authored] bool _isError;
        [Authored] PointerEvents _showEvent = PointerEvents.PointerEnter;
        [Authored] PointerEvents _hideEvent = PointerEvents.PointerExit;

        internal int ActionId = UIInteractable.NoAction;

        public void OnPointerEvent(PointerEvents kind, PointerEvent e)
        {
            // Showing is tested first, so if both fields hold the same event it only shows.
            if (kind == _showEvent) Show(e.Position);
            else if (kind == _hideEvent) HideTooltip();
        }

        public void HideTooltip()
        {
            // Has to branch on the same flag as Show, or the wrong kind of tooltip would be
            // closed.
            if (_isError) TooltipPanel.CloseErrorTooltip(this);
            else TooltipPanel.HideTooltip(this);
        }

        public string GetTooltip(TooltipBuilder tooltipBuilder) => TextManager.ReplaceHotkey(_text.Text, ActionId);

        void Show(Vector2 position)
        {
            // The error bubble gets its text here, without the hotkey replacement of GetTooltip,
            // and takes no delay.
            if (_isError) TooltipPanel.DisplayErrorTooltip(this, position, _text.Text);
            else TooltipPanel.ShowTooltip(this, _delayed);
        }
    }
}

namespace WrackleGame;

/// <summary>
/// Clicked while it can't be used, it says why. Its parts take on the look of the same name: "Normal", "Disabled" and so on.
/// </summary>
public class TooltipButton : CtlmapButtonDeprecated
{
    [Authored] TermRef _tooltipMessage;

    public void SetTooltipMessage(TermRef message) => _tooltipMessage = message;

    protected virtual string ReturnTooltip() => _tooltipMessage.Text;

    protected override void ShowLook(Look look, bool instantly)
    {
        base.ShowLook(look, instantly);
        foreach (var part in GetAllInChildren<GraphicStates>(includeInactive: true)) part.SetState(look.ToString());
    }

    public override void OnPointerClick(PointerEvent e)
    {
        base.OnPointerClick(e);
        if (!IsInteractable()) TooltipPanel.DisplayErrorTooltip(this, e.Position, ReturnTooltip());
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        TooltipPanel.LeaveErrorTooltip(this);
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        if (IsInteractable()) TooltipPanel.CloseErrorTooltip(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TooltipPanel.CloseErrorTooltip(this);
    }
}

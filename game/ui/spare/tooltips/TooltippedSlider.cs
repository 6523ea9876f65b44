/*
 * Puts a tooltip on a slider during a drag, with itself as the provider; subclasses change the
 * text by overriding ReturnParsedTooltip.
 */
namespace WrackleGame;

/// <summary>Shows its tooltip while it is dragged.</summary>
public class TooltippedSlider : Slider, ITooltipProvider
{
    [Authored] TermRef _tooltip;

    protected virtual string ReturnParsedTooltip(string tooltip) => tooltip;

    public string GetTooltip(TooltipBuilder tooltipBuilder) => ReturnParsedTooltip(_tooltip.Text);

    public override void OnDrag(PointerEvent e)
    {
        base.OnDrag(e);
        TooltipPanel.ShowTooltip(this, delayed: true);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        base.OnEndDrag(e);
        TooltipPanel.HideTooltip(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        // A slider disabled in the middle of a drag may get no end of drag, so the tooltip is
        // closed here as well.
        TooltipPanel.HideTooltip(this);
    }
}

/// <summary>The tooltip is the value: 75%.</summary>
public sealed class ValueTooltippedSlider : TooltippedSlider
{
    /// <summary>
    /// The authored text is ignored: a Value of 0.254 gives "25%".
    /// </summary>
    protected override string ReturnParsedTooltip(string tooltip) => FormattableString.Invariant($"{Value * 100:0}%");
}

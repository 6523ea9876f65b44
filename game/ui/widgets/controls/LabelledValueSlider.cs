using System.Globalization;

namespace WrackleGame;

/// <summary>A slider that writes its limits and its value beside itself, and has a tooltip.</summary>
public sealed class LabelledValueSlider : Slider, ITooltipProvider
{
    [Authored] Label? _minimumValueText, _maximumValueText, _valueText;
    [Authored] string _format = "F0";
    [Authored] TermRef _tooltip;

    public void SetMinMaxValues(float minimum, float maximum) => (Min, Max) = (minimum, maximum);

    public string GetTooltip(TooltipBuilder tooltipBuilder) => _tooltip.Text;

    // Every way of changing the value or its limits ends here.
    protected override void ShowValue()
    {
        base.ShowValue();
        Write(_minimumValueText, Min);
        Write(_maximumValueText, Max);
        Write(_valueText, Value);
    }

    void Write(Label? label, float value)
    {
        if (label.Exists()) label.Text = value.ToString(_format, CultureInfo.InvariantCulture);
    }

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        TooltipPanel.ShowTooltip(this, delayed: true);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        TooltipPanel.HideTooltip(this);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TooltipPanel.HideTooltip(this);
    }
}

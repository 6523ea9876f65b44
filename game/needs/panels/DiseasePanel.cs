namespace WrackleGame;

/// <summary>A drifter's disease, and how much of it is still to be borne.</summary>
public sealed class DiseasePanel : Tooltip
{
    [Authored] Image _icon = null!;
    [Authored] Label _name = null!;
    [Authored] FillField _timerSlider = null!;

    Disease? _disease;

    public void Initialize(Disease disease) =>
        (_disease, _icon.Sprite, _name.Term) = (disease, disease.Icon.Sprite, disease.Name);

    protected override void OnFrame()
    {
        base.OnFrame();
        if (_disease is not null) _timerSlider.Value = 1 - _disease.NormalizedProgress;
    }

    public override string GetTooltip(TooltipBuilder tooltipBuilder) => _disease?.GetTooltip(tooltipBuilder) ?? "";
}

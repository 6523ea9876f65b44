namespace WrackleGame;

/// <summary>Moves a slider by a step.</summary>
public sealed class CtlmapSliderButton : CtlmapComponent
{
    [Authored] Slider _slider = null!;
    [Authored] float _valueChange = 1;

    protected override void OnButtonDown() => _slider.Value += _valueChange;
}

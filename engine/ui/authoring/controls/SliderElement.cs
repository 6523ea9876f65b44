/*
 * Builds a slider's parts beneath an object: a trough with its fill, and an unpainted room that
 * holds the knob. A click catcher goes on the object itself. The parts come first because the
 * Slider then receives them as references, followed by its limits and last its value.
 */
using System.Numerics;

namespace Keel;

/// <summary><c>slider: 0 100 60</c>: lower and upper limit and value.</summary>
[NeedsTransform(typeof(RectTransform))]
sealed class SliderElement : Element
{
    const float KnobWidth = 20;

    [Authored] float _min, _max = 1, _value;
    [Authored] bool _wholeNumbers;
    [Authored(Default = "trough")] BoxStyle _trough = null!;
    [Authored(Default = "warm")] BoxStyle _fill = null!;
    [Authored(Default = "knob")] BoxStyle _knob = null!;

    public override Type Control => typeof(Slider);

    public override void Build(SceneObject target)
    {
        var trough = Strip(target, "Trough", 0);
        trough.SceneObject.Add<Image>().Style = _trough;
        var fill = Ui.AddPart(trough.SceneObject, "Fill");
        fill.Stretch(1);
        fill.SceneObject.Add<Image>().Style = _fill;
        var room = Ui.AddPart(target, "Room");
        room.Stretch();
        // With a knob 20 wide, the room ends 10 inside either side, which leaves space for half a
        // knob beyond each end.
        room.SetOffsets(new(KnobWidth / 2, 0), new(-KnobWidth / 2, 0));
        var knob = Ui.AddPart(room.SceneObject, "Knob");
        (knob.AnchorMin, knob.AnchorMax, knob.SizeDelta) = (Vector2.Zero, new(0, 1), new(KnobWidth, 0));
        var image = knob.SceneObject.Add<Image>();
        image.Style = _knob;
        target.Add<ClickCatcher>();
        var slider = Ui.Need<Slider>(target);
        (slider.Fill, slider.Handle, slider.TargetGraphic) = (fill, knob, image);
        (slider.Min, slider.Max, slider.WholeNumbers) = (_min, _max, _wholeNumbers);
        // Follows the limits, so that the value meets the authored range; no listener hears of it.
        slider.SetValueWithoutNotify(_value);
        Ui.SuggestSize(target, 160, 26);
    }

    static RectTransform Strip(SceneObject target, string name, float room)
    {
        var strip = Ui.AddPart(target, name);
        (strip.AnchorMin, strip.AnchorMax) = (new(0, 0.5f), new(1, 0.5f));
        // Measured from the middle line: 7 below and 7 above make the strip 14 thick, however tall
        // the slider is.
        strip.SetOffsets(new(room, -7), new(-room, 7));
        return strip;
    }
}

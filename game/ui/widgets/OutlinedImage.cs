/*
 * Shows a picture with a rim, whose colour and size can be set directly or moved by routines.
 * Blink swings between the authored colour and another until it is stopped, while Glow runs a set
 * number of rings and ends by itself. The authored colour and size stay unchanged as the values to
 * return to.
 */
using System.Collections;

namespace WrackleGame;

/// <summary>A portrait with a rim behind it that takes a colour, blinks and glows.</summary>
public sealed class OutlinedImage : UiElement
{
    [Authored] Image _mainImage = null!;
    /// <summary>Lies behind the picture and is that much larger.</summary>
    [Authored] Image _outlineImage = null!;
    [Authored] Color _outlineColor = Color.White;
    [Authored] float _outlineSize = 3;

    Routine? _blinkRoutine;

    protected override void OnCreated()
    {
        SetOutlineColor(_outlineColor);
        SetOutlineSize(_outlineSize);
    }

    public void Initialize(Texture? texture) => _mainImage.Texture = texture;

    public void Initialize(Sprite picture) => _mainImage.Sprite = picture;

    public void SetOutlineColor(Color color) => _outlineImage.Color = color;

    /// <summary>
    /// A negative inset pushes the edges out beyond the parent's on all sides.
    /// </summary>
    public void SetOutlineSize(float size) => _outlineImage.RectTransform.Stretch(-size);

    public void StopBlinkRoutine() => _blinkRoutine?.Stop();

    public void RestoreOutlineColor() => OverrideOutlineColor(_outlineColor);

    public void OverrideOutlineColor(Color color)
    {
        // A blink still running would paint over the new colour in the next frame.
        StopBlinkRoutine();
        SetOutlineColor(color);
    }

    /// <summary>To the colour and back, each way in so many seconds of the town's time.</summary>
    public void Blink(Color color, float duration)
    {
        StopBlinkRoutine();
        // Starts from the authored colour, not the one shown now, so a blink begun during another
        // doesn't drift.
        _blinkRoutine = StartRoutine(BlinkSteps(_outlineColor, color, duration));
    }

    IEnumerator BlinkSteps(Color from, Color to, float duration)
    {
        // Has no end of its own; StopBlinkRoutine ends it and leaves the colour of that moment.
        for (var time = 0f; ; time += Clock.Delta)
        {
            SetOutlineColor(Color.Lerp(from, to, duration > 0 ? time / duration : 0));
            // Swapping the ends makes the next pass the way back.
            if (time > duration) (from, to, time) = (to, from, 0);
            yield return null;
        }
    }

    /// <summary>So many rings that grow and fade.</summary>
    public void Glow(Color toColor, float toSize, float duration, int count) =>
        StartRoutine(GlowSteps(toColor, toSize, duration, count));

    IEnumerator GlowSteps(Color toColor, float toSize, float duration, int count)
    {
        for (var cycle = 0; cycle < count; cycle++)
            for (var time = 0f; time < duration; time += Clock.Delta)
            {
                // Only the alpha falls, so the hue stays while the ring grows. The loop condition
                // keeps a duration of 0 from reaching the division.
                SetOutlineColor(Color.Lerp(toColor, toColor with { A = 0 }, time / duration));
                SetOutlineSize(Numbers.Lerp(_outlineSize, toSize, time / duration));
                yield return null;
            }
        // The last step stops short of the full duration, so the rim is set to a definite state
        // here: the glow's colour at the authored size.
        SetOutlineColor(toColor);
        SetOutlineSize(_outlineSize);
    }
}

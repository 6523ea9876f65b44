namespace WrackleGame;

/// <summary>Fills an image again and again in real time; it stays full for what is left of each round.</summary>
public sealed class ImageFillAmountAnimator : Component
{
    [Authored] Image? _image;
    [Authored] float _duration = 1, _fillDuration = 1;

    protected override void OnEnabled()
    {
        if (!_image.Exists()) _image = Get<Image>();
        if (_image.Exists() && _image.Fill != FillKind.Whole) OnFrame();
        else
        {
            Log.Error($"Unable to animate fill amount for image '{Name}'.");
            Enabled = false;
        }
    }

    protected override void OnFrame()
    {
        if (_image.Exists()) _image.FillAmount = (Clock.RealNow % _duration / _fillDuration).Clamp01();
    }
}

/*
 * Holds an optional start and end for alpha and for fill, and UpdateProgress applies those that
 * have been set. A property that was never initialized stays untouched.
 */
namespace WrackleGame;

/// <summary>Fades an image, fills it, or both at once.</summary>
public sealed class ImageTweener(Image target) : IPropertyTweener
{
    public enum Properties { Alpha = 1, FillAmount = 2 }

    (float From, float To)? _alpha, _fillAmount;

    /// <summary>From what the image shows now.</summary>
    public void InitializeProperty(Properties property, float to) =>
        InitializeProperty(property, property == Properties.Alpha ? target.Color.A : target.FillAmount, to);

    public void InitializeProperty(Properties property, float from, float to)
    {
        if (property == Properties.Alpha) _alpha = (from, to);
        else _fillAmount = (from, to);
    }

    public void UpdateProgress(float progress)
    {
        if (!target.Exists()) return;
        // The colour is read anew and only A replaced, so a change of its other channels during
        // the fade is kept.
        if (_alpha is { } alpha) target.Color = target.Color with { A = Numbers.Lerp(alpha.From, alpha.To, progress) };
        if (_fillAmount is { } fill) target.FillAmount = Numbers.Lerp(fill.From, fill.To, progress);
    }
}

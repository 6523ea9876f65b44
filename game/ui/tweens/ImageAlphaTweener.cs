/*
 * Moves a graphic's alpha and keeps its other channels; Update starts anew from the alpha it has
 * then.
 */
namespace WrackleGame;

public sealed class ImageAlphaTweener(Graphic image, float to) : IPropertyTweener
{
    float _from = image.Color.A;
    float _to = to;

    public void Update(float to) => (_from, _to) = (image.Color.A, to);

    public void UpdateProgress(float progress)
    {
        if (image.Exists()) image.Color = image.Color with { A = Numbers.Lerp(_from, _to, progress) };
    }
}

/*
 * Moves an image's fill between two values by progress; Update starts a new stretch from the fill
 * shown then.
 */
namespace WrackleGame;

public sealed class ImageFillAmountTweener(Image image, float to) : IPropertyTweener
{
    float _from = image.FillAmount;
    float _to = to;

    public void Update(float to) => (_from, _to) = (image.FillAmount, to);

    public void UpdateProgress(float progress)
    {
        if (image.Exists()) image.FillAmount = Numbers.Lerp(_from, _to, progress);
    }
}

/*
 * Moves a canvas group's alpha from its value at construction to a given end.
 */
namespace WrackleGame;

public sealed class CanvasGroupAlphaTweener(CanvasGroup group, float to) : IPropertyTweener
{
    readonly float _from = group.Alpha;

    public void UpdateProgress(float progress)
    {
        if (group.Exists()) group.Alpha = Numbers.Lerp(_from, to, progress);
    }
}

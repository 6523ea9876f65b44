namespace WrackleGame;

/// <summary>The preferred height of an element in a list that opens and closes.</summary>
public sealed class LayoutElementTweener(LayoutElement element, float to) : IPropertyTweener
{
    readonly float _from = element.PreferredHeight;

    public void UpdateProgress(float progress)
    {
        if (element.Exists()) element.PreferredHeight = Numbers.Lerp(_from, to, progress);
    }
}

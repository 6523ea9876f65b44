namespace WrackleGame;

/// <summary>Makes its element ask for the same width as another list.</summary>
public sealed class LayoutElementWidthMatcher : UiElement
{
    [Authored] LayoutGroup _matchingLayoutGroup = null!;

    protected override void OnLateFrame()
    {
        if (Get<LayoutElement>() is { } element)
            element.PreferredWidth = _matchingLayoutGroup.RectTransform.AskedSize(0).Preferred;
    }
}

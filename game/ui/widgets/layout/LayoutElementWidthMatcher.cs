namespace WrackleGame;

/// <summary>Makes its element ask for the same width as another list.</summary>
public sealed class LayoutElementWidthMatcher : UiElement
{
    [Authored] LayoutGroup _matchingLayoutGroup = null!;
    /// <summary>What the element must span as well, with this much to spare.</summary>
    [Authored] RectTransform? _spanned;
    [Authored] float _spare;

    protected override void OnLateFrame()
    {
        if (Get<LayoutElement>() is not { } element) return;
        var least = _spanned.Exists() ? _spanned.Width + _spare : 0;
        element.PreferredWidth = Math.Max(least, _matchingLayoutGroup.RectTransform.AskedSize(0).Preferred);
    }
}

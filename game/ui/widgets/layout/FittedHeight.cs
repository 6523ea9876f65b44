namespace WrackleGame;

/// <summary>Makes a window in the dock as tall as what it shows, so that a short page leaves no empty paper.</summary>
public sealed class FittedHeight : UiElement
{
    [Authored] RectTransform _paper = null!;
    /// <summary>On the paper. It asks for no room itself, since it can scroll.</summary>
    [Authored] ScrollView _page = null!;

    protected override LayoutSizes Measure(int axis)
    {
        if (axis == 0 || _page.Content is not { } content) return default;
        var border = RectTransform.Size.Y - _paper.Size.Y;
        return new(0, border + _paper.AskedSize(axis).Preferred + content.AskedSize(axis).Preferred);
    }
}

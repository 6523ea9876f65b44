namespace WrackleGame;

/// <summary>Keeps its element from asking for more width than this.</summary>
public sealed class LayoutElementWidthClamper : UiElement
{
    [Authored] float _maxWidth = 300;

    protected override void OnLateFrame()
    {
        if (Get<LayoutElement>() is { } element) element.PreferredWidth = Math.Clamp(element.PreferredWidth, 0, _maxWidth);
    }
}

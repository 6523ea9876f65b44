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

/// <summary>Makes its element ask for the same width as another list.</summary>
public sealed class LayoutElementWidthMatcher : UiElement
{
    [Authored] LayoutGroup _matchingLayoutGroup = null!;

    protected override void OnLateFrame()
    {
        if (Get<LayoutElement>() is { } element) element.PreferredWidth = _matchingLayoutGroup.RectTransform.AskedSize(0).Preferred;
    }
}

/// <summary>Grows with a text in whole steps, so that a number that changes doesn't make its neighbours tremble.</summary>
public sealed class DotScaler : UiElement
{
    [Authored] float _incrementStep = 17.5f;
    [Authored] Label _textComponent = null!;

    protected override void OnEnabled() => FinalUpdate.RegisterEndOfFrameOneShot(AdjustPreferredWidth);

    public void AdjustPreferredWidth()
    {
        if (Get<LayoutElement>() is { } element)
            element.PreferredWidth = _incrementStep * MathF.Ceiling(_textComponent.PreferredWidth / _incrementStep);
    }
}

/// <summary>Stacks its active children upwards.</summary>
public sealed class ChildOffsetter : Component
{
    [Authored] float _offset;

    public void UpdateChildren()
    {
        var place = 0;
        foreach (var child in Transform.Children)
            if (child.SceneObject.ActiveSelf) child.LocalPosition = new(0, _offset * place++, 0);
    }
}

/// <summary>An ellipse that fills a share of the screen: signs for what lies outside stand on it.</summary>
public sealed class ResolutionEllipse
{
    [Authored] float _widthFill = 0.8f;
    [Authored] float _heightFill = 0.8f;

    /// <summary>0 degrees lie to the right of the middle, 90 above it.</summary>
    public Vector2 ReturnPoint(float angle)
    {
        var (sin, cos) = MathF.SinCos(angle * MathF.PI / 180);
        return Screen.Size / 2 * (Vector2.One + new Vector2(cos * _widthFill, sin * _heightFill));
    }
}

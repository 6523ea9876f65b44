namespace WrackleGame;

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

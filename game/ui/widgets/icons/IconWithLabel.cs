namespace WrackleGame;

/// <summary>A picture beside a few words.</summary>
public sealed class IconWithLabel : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _label = null!;

    public void Initialize(Sprite? sprite, string label) => (_icon.Sprite, _label.Text) = (sprite, label);
}

namespace WrackleGame;

/// <summary>A background by sign and name; its tooltip lists what it does to the attributes.</summary>
public sealed class DrifterAttributesEffectIcon : UiElement
{
    [Authored] Label _name = null!;
    [Authored] Image _image = null!;
    [Authored] DrifterAttributesEffectTooltip _tooltip = null!;

    public void Initialize(DrifterAttributesEffect? effect, AgentDescriptor? drifter)
    {
        SceneObject.SetActive(effect is not null);
        if (effect is null) return;
        (_name.Text, _image.Sprite) = (effect.Name.Text, effect.IconProperties?.Sprite);
        _tooltip.Initialize(effect, drifter);
    }
}

namespace WrackleGame;

/// <summary>One of a drifter's backgrounds: its few lines of story, and what it does to the attributes.</summary>
public sealed class DrifterStoryBlock : UiElement, ILocalizationGenderProvider
{
    [Authored] Image _icon = null!;
    [Authored] Label _title = null!;
    [Authored] Label _story = null!;
    [Authored] ChildBehaviourCache<DrifterAttributeTooltipElement> _modifiers = new();

    public EGender LocalizationGender { get; private set; } = EGender.Male;

    public void Initialize(AgentDescriptor drifter, DrifterAttributesEffect? background)
    {
        SceneObject.SetActive(background is not null);
        if (background is null) return;
        _icon.Sprite = background.IconProperties?.Sprite;
        _title.Text = background.Name.Text;
        LocalizationGender = drifter.Gender;
        _story.Text = background.ReturnStory(drifter, SceneObject);
        _modifiers.Reset();
        foreach (var modifier in background.Modifiers)
            _modifiers.Get(active: true)
                .SetModifier(drifter.Properties.AttributeProperties, modifier.Type, modifier.Modifier, modifier.Affinity);
        _modifiers.Trim();
    }
}

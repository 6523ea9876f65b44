namespace WrackleGame;

/// <summary>One of a drifter's backgrounds: its few lines of story, and what it does to the attributes.</summary>
public sealed class DrifterStoryBlock : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _title = null!;
    [Authored] Label _story = null!;
    [Authored] Label _effects = null!;

    public void Initialize(Agent agent, DrifterAttributesEffect? background)
    {
        SceneObject.SetActive(background is not null);
        if (background is null) return;
        _icon.Sprite = background.IconProperties?.Sprite;
        _title.Text = background.Name.Text;
        _story.Text = background.Description.Text.Replace("%NAME%", agent.Name.Split(' ')[0], StringComparison.OrdinalIgnoreCase);
        _effects.Text = string.Join("   ", background.Modifiers.Select(modifier =>
            $"{agent.Attributes.ReturnAttributeName(modifier.Type).Text} {modifier}"));
    }
}

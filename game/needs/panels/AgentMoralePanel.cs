namespace WrackleGame;

/// <summary>A drifter's morale, and what it does to its work.</summary>
public sealed class AgentMoralePanel : AgentReferenceUIElement
{
    [Authored] IconWithLabel _category = null!;
    [Authored] FillField _bar = null!;
    [Authored] Label _valueText = null!;
    [Authored] Label _effectText = null!;
    [Authored] TermRef _effect;

    protected override void Subscribe(Agent agent)
    {
        agent.Morale.UpdatedEvent.Add(Refresh);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => agent.Morale.UpdatedEvent.Remove(Refresh);

    void Refresh()
    {
        var morale = Agent!.Morale;
        var range = morale.Properties.MoraleRange;
        _bar.Value = Numbers.InverseLerp(range.Minimum, range.Maximum, morale.CurrentMorale);
        _valueText.Text = $"{morale.CurrentMorale:+0;-0;0}";
        if (morale.TryReturnCurrentCategory(out var category)) _category.Initialize(category.Icon, category.Name.Text);
        _effectText.Text = _effect.Text
            .Replace("%SPEED%", $"{morale.SpeedMultiplier:0%}")
            .Replace("%EXPERIENCE%", $"{morale.ExperienceMultiplier:0%}");
    }
}

/*
 * Shows the multipliers of a drifter's morale category and lists its active morale effects. An
 * update of the morale only sets a flag, and the next late frame redraws everything, so many
 * updates in one frame cost one redraw. Subscribing draws at once.
 */
namespace WrackleGame;

/// <summary>What a drifter's morale does to its work, and all that its mood is made of.</summary>
public sealed class AgentMoralePanel : AgentReferenceUIElement
{
    [Authored] Label _categoryName = null!, _workSpeed = null!, _expertiseGain = null!, _need = null!;
    [Authored] ChildBehaviourCache<AgentMoraleModifierEntry> _entries = new();

    bool _update;

    protected override void OnLateFrame()
    {
        if (_update && Agent.Exists()) UpdateMorale(Agent.Morale);
    }

    protected override void Subscribe(Agent agent)
    {
        agent.Morale.UpdatedEvent.Add(OnMoraleUpdated);
        UpdateMorale(agent.Morale);
    }

    protected override void Unsubscribe(Agent agent) => agent.Morale.UpdatedEvent.Remove(OnMoraleUpdated);

    void OnMoraleUpdated() => _update = true;

    void UpdateMorale(Morale morale)
    {
        _update = false;
        // Without a category the three labels keep what they showed before.
        if (morale.TryReturnCurrentCategory(out var category))
        {
            _categoryName.Term = category.Name;
            (_workSpeed.Text, _expertiseGain.Text) = ($"{category.SpeedMultiplier:0%}", $"{category.ExperienceMultiplier:0%}");
            _workSpeed.Color = _expertiseGain.Color = category.TextColor;
        }
        // What remains of the mood score without the effects: a score of 40 with modifiers adding
        // up to 15 shows 25.
        _need.Text = $"{morale.ReturnMoodScore() - morale.ReturnMoraleModifierSum()}";
        _entries.Reset();
        // Order sorts by the effects' own comparison, so MoraleEffect has to stay comparable.
        foreach (var effect in morale.MoraleEffects.Where(effect => effect.IsActive()).Order())
            _entries.Get(active: true).Initialize(effect);
        _entries.Trim();
    }
}

public sealed class AgentMoraleModifierEntry : ModifierEntryBase
{
    [Authored] DrifterAttributesEffectTooltip _attributeTooltip = null!;

    public void Initialize(MoraleEffect modifier)
    {
        Initialize(modifier, modifier.ReturnModifier());
        _attributeTooltip.Initialize(modifier.CurrentEffect);
    }
}

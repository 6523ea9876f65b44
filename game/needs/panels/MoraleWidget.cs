/*
 * Base for widgets that show one drifter's morale, with two small ones built on it. Subscribing
 * hooks Refresh to the morale and level events and draws once; subclasses only supply
 * UpdateMorale.
 */
namespace WrackleGame;

/// <summary>Shows something of a drifter's morale, anew whenever that or the drifter's level changes.</summary>
public abstract class MoraleWidget : AgentReferenceUIElement
{
    /// <summary>
    /// Sealed, so that a subclass can't lose the first draw or upset the pairing with Unsubscribe.
    /// </summary>
    protected sealed override void Subscribe(Agent agent)
    {
        agent.Morale.UpdatedEvent.Add(Refresh);
        agent.Attributes.LevelIncreasedEvent.Add(Refresh);
        Refresh();
    }

    protected sealed override void Unsubscribe(Agent agent)
    {
        agent.Morale.UpdatedEvent.Remove(Refresh);
        agent.Attributes.LevelIncreasedEvent.Remove(Refresh);
    }

    protected abstract void UpdateMorale(Morale morale);

    void Refresh() => UpdateMorale(Agent!.Morale);
}

public sealed class AgentMoraleCounter : MoraleWidget
{
    [Authored] Label _counter = null!;

    protected override void UpdateMorale(Morale morale)
    {
        var mood = morale.ReturnMoodScore();
        // The category is looked up for the mood score, not for the current morale. If none fits,
        // the old number and colour stay.
        if (morale.TryReturnCategory(out var category, mood)) (_counter.Text, _counter.Color) = ($"{mood}%", category.TextColor);
    }
}

public sealed class MoraleCategoryIcon : MoraleWidget
{
    [Authored] Image _image = null!;

    protected override void UpdateMorale(Morale morale)
    {
        if (morale.TryReturnCurrentCategory(out var category)) _image.Sprite = category.Icon;
    }
}

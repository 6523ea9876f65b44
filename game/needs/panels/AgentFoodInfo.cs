namespace WrackleGame;

/// <summary>A drifter's favourite food, and how it liked its last meal.</summary>
public sealed class AgentFoodInfo : AgentReferenceUIElement
{
    [Authored] InventoryPanelItemSlot _favouriteSlot = null!, _itemSlot = null!;
    [Authored] SceneObject _lastMeal = null!;
    [Authored] Label _moraleEffectDescription = null!, _moraleEffectScore = null!;

    protected override void Subscribe(Agent agent)
    {
        agent.Morale.UpdatedEvent.Add(Refresh);
        Refresh();
    }

    protected override void Unsubscribe(Agent agent) => agent.Morale.UpdatedEvent.Remove(Refresh);

    void Refresh()
    {
        _favouriteSlot.Initialize(Agent!.Vitals.Hunger.Diet.Favourite?.ItemProperties);
        var meal = Agent.Morale.MoraleEffects.OfType<LastMealMoraleEffect>().LastOrDefault(effect => effect.IsActive());
        _lastMeal.SetActive(meal is not null);
        if (meal is null) return;
        _itemSlot.Initialize(meal.LastFoodItem);
        _moraleEffectDescription.Text = meal.ReturnDescription();
        _moraleEffectScore.Text = $"{meal.ReturnModifier():+0;-0;0}";
    }
}

namespace WrackleGame;

/// <summary>A drifter's favourite food, how it liked its last meal, and whether its diet lets it have another.</summary>
public sealed class AgentFoodInfo : AgentReferenceUIElement
{
    [Authored] InventoryPanelItemSlot _favouriteSlot = null!, _itemSlot = null!;
    [Authored] SceneObject _lastMeal = null!;
    [Authored] SceneObject _favourite = null!, _forbidden = null!;
    [Authored] Label _moraleEffectDescription = null!, _moraleEffectScore = null!;

    // The stores change all the time without a word.
    protected override void OnFrame()
    {
        if (!Agent.Exists()) return;
        var isForbidden = Agent.Vitals.Hunger.Diet.ForbidsAllInStock;
        _forbidden.SetActive(isForbidden);
        // It makes room, so that the button for the diet stays in sight.
        _favourite.SetActive(!isForbidden);
    }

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

namespace WrackleGame;

public sealed class Hunger(Vitals vitals) : DietVital(vitals, VitalType.Hunger)
{
    protected override bool ResetOnConume => GameManager.Instance?.RunSettings.HungerResetOnConsume ?? false;

    public override float GetRequirementMultiplier() => WeatherManager.Instance.OrNull()?.HungerRequirementMultiplier ?? 1;

    public override void Start()
    {
        if (Diet.Favourite is null) Diet.SetFavourite(Properties.FavouriteFoods.GetRandom());
    }

    public override void ConsumeItem(Item item)
    {
        if (item.Properties.Tags == Item.Tags.Food) Credit(item, GameEventType.AgentAteFood);
    }
}

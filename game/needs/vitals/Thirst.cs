namespace WrackleGame;

public sealed class Thirst(Vitals vitals) : DietVital(vitals, VitalType.Thirst)
{
    protected override bool ResetOnConume => GameManager.Instance?.RunSettings.ThirstResetOnConsume ?? false;

    public override float GetRequirementMultiplier() => WeatherManager.Instance.OrNull()?.ThirstRequirementMultiplier ?? 1;

    public override void ConsumeItem(Item item)
    {
        if (item.Properties.HasAnyTag(Item.Tags.Drink)) Credit(item, GameEventType.AgentDrankDrink);
    }
}

namespace WrackleGame;

[Serializable]
public sealed class VitalsPersistentData(Vitals vitals)
{
    public float HungerValue = vitals.Hunger.Value;
    public int HungerAmount = vitals.Hunger.Amount;
    public float ThirstValue = vitals.Thirst.Value;
    public int ThirstAmount = vitals.Thirst.Amount;
    public float PollutionAmountFloat = vitals.Pollution.Level;

    public void Restore(Vitals restored)
    {
        restored.Hunger.Restore(HungerValue, HungerAmount);
        restored.Thirst.Restore(ThirstValue, ThirstAmount);
        restored.Pollution.Set(PollutionAmountFloat);
    }
}

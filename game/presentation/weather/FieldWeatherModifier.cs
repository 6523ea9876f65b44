namespace WrackleGame;

/// <summary>Rain fills a field's water and heat draws it off, by the number of its beds.</summary>
public sealed class FieldWeatherModifier : SceneBehaviour
{
    [Authored] DecorationSlots _decorationSlots = null!;
    [Authored] ItemDistributer _itemDistributer = null!;

    /// <summary>Millilitres a second, for the whole field.</summary>
    public float Absorbtion { get; private set; }

    /// <inheritdoc cref="Absorbtion"/>
    public float Evaporation { get; private set; }

    protected override void OnFrame()
    {
        if (WeatherManager.Instance is not { } weather) return;
        if (!_itemDistributer.TryReturnItemToDistribute(weather.Settings.WaterProperties, out var water)) return;
        Absorbtion = weather.Absorbtion * _decorationSlots.Slots.Length;
        Evaporation = weather.Evaporation * _decorationSlots.Slots.Length;
        water.IncreaseAvailabe(Absorbtion * TimeManager.GetDeltaTime());
        water.DecreaseAvailable(Evaporation * TimeManager.GetDeltaTime());
    }
}

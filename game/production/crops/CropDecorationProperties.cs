namespace WrackleGame;

/// <summary>A kind of crop. It grows by the water that it drinks, and yields again and again from one seed.</summary>
public sealed class CropDecorationProperties : DecorationProperties
{
    [Authored, Limit(1)] float _waterRequirement = 1;
    [Authored, Limit(1)] float _waterConsumption = 1;
    [Authored] CountedItemProperty _yield = null!;

    /// <summary>Millilitres from one harvest to the next.</summary>
    public float WaterRequirement => _waterRequirement;

    /// <summary>Millilitres a day, in weather that suits it.</summary>
    public float WaterConsumption => _waterConsumption;
    public CountedItemProperty Yield => _yield;

    [OnlyAlive] public override Decoration? DecorationPrefab => BuildableSettings.Current.CropDecorationPrefab;

    /// <summary>In days.</summary>
    public string GetGrowthCycleFormatted() => $"{_waterRequirement / _waterConsumption:0.0}";
}

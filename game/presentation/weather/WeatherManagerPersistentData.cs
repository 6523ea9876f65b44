namespace WrackleGame;

/// <summary>The weather zones in a save.</summary>
[Serializable]
public sealed class WeatherManagerPersistentData
{
    readonly TerraformerPersistentData[]? _terraformers;

    public WeatherManagerPersistentData()
    {
        if (WeatherManager.Instance is not { } manager || !WorldManager.TryReturnWorld(out var world)) return;
        _terraformers = [.. manager.Terraformers.Select(zone => new TerraformerPersistentData(zone, world.FirstTileOffsetX))];
    }

    public IReadOnlyList<TerraformerPersistentData>? Terraformers => _terraformers;
}

[Serializable]
public readonly struct TerraformerPersistentData(WeatherManager.Terraformer zone, float firstTileOffsetX)
{
    public readonly int WeatherIndex = zone.Weather.GetPersistentIndex();
    public readonly float Range = zone.Range;

    /// <summary>Counted from where the voyage began, since every load shifts the row of tiles.</summary>
    public readonly Vector2 WorldPosition = zone.WorldPosition + Vector2.UnitX * firstTileOffsetX;
}

/*
 * Fills a row with a weather's icon, name, colour and tooltip, and with the distance to a zone if
 * it was given one. The overload for a zone passes its weather to the other and then writes the
 * distance.
 */
namespace WrackleGame;

/// <summary>A row of the forecast.</summary>
public sealed class WeatherTerraformerComponent : UiElement
{
    [Authored] Image _icon = null!;
    [Authored] Label _descriptionField = null!;
    [Authored] Image _descriptionBackground = null!;
    [Authored] IntText _distanceField = null!;
    [Authored] Tooltip _tooltip = null!;
    [Authored] bool _updateDistanceContinuous;

    WeatherManager.Terraformer? _terraformer;

    protected override void OnLateFrame()
    {
        if (_updateDistanceContinuous) UpdateDistance();
    }

    public void Initialize(Weather weather)
    {
        (_icon.Sprite, _descriptionField.Text) = (weather.Icon, weather.Name);
        _descriptionBackground.Color = weather.WorldMapRangeColor;
        _tooltip.FallbackText = weather.Description;
    }

    public void Initialize(WeatherManager.Terraformer terraformer)
    {
        _terraformer = terraformer;
        Initialize(terraformer.Weather);
        UpdateDistance();
    }

    /// <summary>From the town's piece on the chart to the zone's edge; negative for a zone behind it.</summary>
    public void UpdateDistance()
    {
        // With no zone, or no town's piece on the chart, the figure stays as it was.
        if (_terraformer is not { } zone || WorldManager.MapTownheart is not { } townheart) return;
        var town = townheart.Position.Vector2TopDown();
        // Zero anywhere inside the zone. At 5000 from the centre of a zone of range 2000 it is
        // 3000, shown as -3000 once the town is east of that centre.
        var distance = Math.Max(0, Vector2.Distance(town, zone.WorldPosition) - zone.Range);
        _distanceField.SetValue(Numbers.RoundToInt(town.X > zone.WorldPosition.X ? -distance : distance));
    }
}

/*
 * Builds a page for each kind of weather from its description and a section of sample values.
 * ReturnInfo reads the values from one sample and passes each as text through Write, which puts it
 * into the format of its unit.
 */
namespace WrackleGame;

/// <summary>A kind of weather as it is authored, whatever the sky does just now.</summary>
public sealed class WeatherPage(Weather weather) : Page(weather.SurvivalGuideIdentifier, new(weather.NameTerm), weather.Icon)
{
    public static IEnumerable<Page> Generate(Weather[] weatherTypes) => weatherTypes.Select(weather => new WeatherPage(weather));

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties guide) =>
        PageSection.Join(new PageSection(guide).Paragraph(weather.Description), ReturnInfo(guide));

    PageSection ReturnInfo(SurvivalGuideProperties guide)
    {
        // Cloud density is multiplied by 100 and rounded: 0.456 is written as 46.
        var sample = weather.Sample;
        return new PageSection(guide)
            .Value(guide.TemperatureString, Write(Weather.DEGREES_CELCIUS_FORMAT, $"{sample.Temperature}"),
                guide.TemperatureSprite)
            .Value(guide.CloudDensityString, Write(Weather.PERCENTAGE_FORMAT, $"{sample.CloudDensity * 100:F0}"),
                guide.CloudDensitySprite)
            .Value(guide.WindSpeedString, Write(Weather.SPEED_KMH_FORMAT, $"{sample.WindSpeed * 100:F0}"), guide.WindSpeedSprite);
    }

    /// <summary>
    /// The number arrives as finished text, so a numeric format inside the placeholder would have
    /// no effect; rounding has to happen in ReturnInfo.
    /// </summary>
    static string Write(string format, string number) => string.Format(null, format, number);
}

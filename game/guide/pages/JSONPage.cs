/*
 * Builds a page's widgets from its JSON file, from the outside in: the file's containers, each
 * container's layout style and data, then each widget's type and parameters. Styles and templates
 * are looked up in the guide's properties. A wrong structure throws InvalidDataException, which
 * leaves the base class without a stored result.
 */
namespace WrackleGame;

/// <summary>A hand-written page; content/guide/README.md has the format.</summary>
public sealed class JSONPage(string id, string name, Sprite? icon, string path) : Page(id, new(name), icon)
{
    /// <summary>From the guide's folder on.</summary>
    public string Path => path;

    /// <summary>
    /// A file that can't be read as an object gives an empty list, which the base class keeps, so
    /// it isn't read again.
    /// </summary>
    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties properties)
    {
        if (!JSONExtensions.TryReadJSON(properties.PathOf(path), out Dictionary<string, object?>? file)) return [];
        var containers = file.Require<List<object?>>("widget-containers", "A Survival Guide page must widget containers.");
        // Null containers are skipped here, while a null widget in the data below throws.
        return [.. containers.OfType<object>().Select(container => CreateJSONWidgetContainer(properties, AsObject(container)))];
    }

    static WidgetContainer CreateJSONWidgetContainer(SurvivalGuideProperties properties, Dictionary<string, object?> container)
    {
        var layout = container.Require<string>("layoutStyle", "A Widget Container must have a Layout Style.");
        if (!properties.TryReturnWidgetContainerStyle(layout, out var style))
            throw new InvalidDataException("A Widget Container must have a <b>valid</b> Layout Style.");
        var data = container.Require<List<object?>>("data", "A Widget Container page must have data.");
        return new(style, [.. data.Select(widget => CreateJSONWidget(properties, AsObject(widget)))]);
    }

    static (BaseWidget, BaseWidget.BaseParameters) CreateJSONWidget(SurvivalGuideProperties properties,
        Dictionary<string, object?> widget)
    {
        if (!properties.TryReturnStyle(widget.Require<string>("type", "A Widget must have a type."), out var template))
            throw new InvalidDataException("A Widget must have a <b>valid</b> type.");
        // Parameters that are absent or no object reach the template as null.
        return (template, template.CreateParameters(widget.GetValueOrDefault("parameters") as Dictionary<string, object?>));
    }

    static Dictionary<string, object?> AsObject(object? value) =>
        value as Dictionary<string, object?> ?? throw new InvalidDataException("Containers and widgets must be objects.");
}

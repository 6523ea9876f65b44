using System.Text.RegularExpressions;

namespace WrackleGame;

/// <summary>A page of the guide. Its widgets are made when it is first shown, and kept.</summary>
public abstract partial class Page : IPage
{
    readonly TermRef _name;
    PageIndex? _index;
    List<WidgetContainer>? _widgetContainers;

    protected Page(string id, TermRef name, Sprite? icon)
    {
        (_name, Icon) = (name, icon);
        CompareString = Name;
        ID = SurvivalGuide.GetUniquePageId(id, CompareString);
    }

    public string ID { get; }
    public string Name => _name.GetOrDefault(_name.Term ?? "");
    public Sprite? Icon { get; }
    public string CompareString { get; }

    /// <summary>Holds its widgets once they are built.</summary>
    public SceneObject? Parent { get; private set; }

    /// <summary>Throws when the page's file is malformed, and is then tried again the next time.</summary>
    public List<WidgetContainer> WidgetContainers => _widgetContainers ??= GenerateWidgets(SurvivalGuideManager.Properties!);

    /// <summary>Anywhere on it, in a table or beside a picture too.</summary>
    public bool Mentions(string text) => WidgetContainers.SelectMany(container => container.Widgets)
        .SelectMany(widget => widget.Parameters.Words)
        .Any(words => Tag().Replace(words, "").Contains(text, StringComparison.InvariantCultureIgnoreCase));

    public void SetIndex(PageIndex index) => _index = index;

    public int CompareTo(IPage? other) => Texts.Language.Culture.CompareInfo.Compare(CompareString, other?.CompareString);

    public void GenerateWidgets(SceneObject parent)
    {
        (Parent, parent.Name) = (parent, ID);
        foreach (var container in WidgetContainers) GenerateWidgetContainer(container, parent.Transform);
    }

    public void SetActive(bool active)
    {
        Parent.OrNull()?.SetActive(active);
        _index.OrNull()?.SetActivePageIndex(active);
    }

    protected abstract List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties properties);

    static void GenerateWidgetContainer(WidgetContainer container, Transform parent)
    {
        var layout = container.Layout.Prefab.Root.Instantiate(parent).Transform;
        foreach (var (template, parameters) in container.Widgets) template.Instantiate(layout).Initialize(parameters);
    }

    [GeneratedRegex("<[^<>]*>")]
    private static partial Regex Tag();
}

/// <summary>Widgets that stand together in one layout, each as its template and what it is to show.</summary>
public sealed record WidgetContainer(
    WidgetContainerLayoutStyle Layout, List<(BaseWidget Template, BaseWidget.BaseParameters Parameters)> Widgets);

public readonly record struct WidgetContainerLayoutStyle([field: Authored] string ID, [field: Authored] Template Prefab);

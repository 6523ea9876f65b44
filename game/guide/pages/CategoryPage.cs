using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A chapter of the guide: a heading in the index, never shown as a page itself.</summary>
public sealed class CategoryPage(string id, TermRef name) : Page(id, name, null), ICategoryPage
{
    readonly List<Page> _subPages = [];
    Transform? _transform;

    public IReadOnlyList<IPage> SubPages => _subPages;

    /// <summary>For pages that are meant to be read in the order in which they are listed.</summary>
    public bool KeepsOrder { get; init; }

    public void AddEntry(Page entry) => _subPages.Add(entry);

    public void RemoveEntry(Page entry) => _subPages.Remove(entry);

    public void SortPages()
    {
        if (!KeepsOrder) Sorting.SlowSort(_subPages, (placed, page) => placed.CompareTo(page));
    }

    public bool TryGetPage([NotNullWhen(true)] out Page? page, string pageId) =>
        (page = _subPages.FindLast(entry => entry.ID == pageId)) is not null;

    /// <summary>The object below which its pages are built.</summary>
    public Transform GetTransform(Transform parent)
    {
        if (_transform.Exists()) return _transform;
        var node = SurvivalGuideManager.Properties!.CategoryParentPrefab.Root.Instantiate(parent);
        node.Name = $"Category_{ID}";
        return _transform = node.Transform;
    }

    protected override List<WidgetContainer> GenerateWidgets(SurvivalGuideProperties properties) => [];
}

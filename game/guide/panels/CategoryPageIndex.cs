/*
 * Fills a category's heading with one entry per subpage and finds those entries again by page.
 * Initialize has to run before the lookups have anything to search. It can run again: the list is
 * cleared, and entries are taken from the cache between Reset and Trim. The accordion is optional,
 * and without one ToggleOn does nothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The heading of a category, which folds the entries of its pages in and out.</summary>
public sealed class CategoryPageIndex : PageIndex
{
    [Authored] AccordionElement? _accordion;
    [Authored] ChildBehaviourCache<PageIndex> _indexPrefab = null!;

    readonly List<PageIndex> _subPageIndices = [];

    [OnlyAlive] public AccordionElement? Accordion => _accordion.OrNull();
    public IReadOnlyList<PageIndex> SubPageIndices => _subPageIndices;

    public override void Initialize(IPage page)
    {
        base.Initialize(page);
        if (page is not ICategoryPage category) throw new ArgumentException($"'{page.Name}' is no category", nameof(page));
        _subPageIndices.Clear();
        _indexPrefab.Reset();
        foreach (var subPage in category.SubPages)
        {
            var entry = _indexPrefab.Get(true);
            entry.Initialize(subPage);
            entry.Parent = this;
            _subPageIndices.Add(entry);
        }
        _indexPrefab.Trim();
        // Runs last, when the entries of this category are in place.
        Accordion?.SelectableGroup?.Initialize(true);
    }

    public bool TryGetPageIndex<T>([NotNullWhen(true)] out T? pageIndex, IPage page) where T : PageIndex =>
        (pageIndex = _subPageIndices.OfType<T>().FirstOrDefault(entry => entry.Page == page)).Exists();

    /// <summary>
    /// False both when no entry shows the page and when its entry has no selectable.
    /// </summary>
    public bool TryGetPageIndexSelectable([NotNullWhen(true)] out Selectable? selectable, IPage page) =>
        (selectable = TryGetPageIndex<PageIndex>(out var entry, page) ? entry.Selectable : null).Exists();

    public void ToggleOn() => Accordion?.ToggleOn(instantTransition: true);
}

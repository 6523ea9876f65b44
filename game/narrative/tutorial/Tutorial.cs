/*
 * Keeps the visible page of a topic in step with the active input and the paging calls. While
 * enabled it listens for input changes, and it chooses a page collection as soon as it is enabled.
 * Paging stays within that collection. ShowPage raises PageChanged, on which the tutorial panel
 * reads the page string and the paging state again.
 */
namespace WrackleGame;

/// <summary>One help topic: a picture, and pages for each kind of input.</summary>
public sealed class Tutorial : UiElement
{
    public sealed class PageCollection
    {
        [Authored] public InputFlags InputFlags = InputFlags.All;
        [Authored] public SceneObject[] Pages = [];
    }

    const string NO_PAGE_STRING = "0/0";

    [Authored] TutorialID _id;
    /// <summary>Of several that fit the input, the last is shown.</summary>
    [Authored] PageCollection[] _pageCollections = [];

    /// <summary>
    /// Null until a collection first fits the input; until then there is no next page and the page
    /// string is "0/0".
    /// </summary>
    PageCollection? _activePageCollection;
    int _pageIndex;

    public TutorialID ID => _id;

    /// <summary>Also when the input has changed.</summary>
    public Signal PageChanged { get; } = new();

    public static TermRef GetTitle(TutorialID id) => new($"Tutorial_{id}_Title");

    protected override void OnEnabled()
    {
        base.OnEnabled();
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
        // The input may have changed while this was disabled and not listening, so the choice is
        // made again here.
        OnActiveInputUpdated(null);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        GameEventDispatcher.RemoveListener(GameEventType.ActiveInputUpdated, OnActiveInputUpdated);
    }

    /// <summary>
    /// With 3 pages, index 2 gives 3 &lt; 3, so there is no next one. Without a collection the
    /// comparison with null is false.
    /// </summary>
    public bool HasNextPage() => _pageIndex + 1 < _activePageCollection?.Pages.Length;

    public bool HasPreviousPage() => _pageIndex > 0;

    public void NextPage()
    {
        if (HasNextPage()) ShowPage(_pageIndex + 1);
    }

    public void PreviousPage()
    {
        if (HasPreviousPage()) ShowPage(_pageIndex - 1);
    }

    public string GetPageString() =>
        _activePageCollection is { } shown ? $"{_pageIndex + 1}/{shown.Pages.Length}" : NO_PAGE_STRING;

    void OnActiveInputUpdated(GameEvent? gameEvent)
    {
        var fitting = _pageCollections.LastOrDefault(pages => WrackleInputManager.HasActiveInput(pages.InputFlags));
        // A collection that is still the fitting one keeps its page, so a topic shown again
        // continues where it was left. If nothing fits, the former collection stays.
        if (fitting is null || fitting == _activePageCollection) return;
        if (fitting.Pages.Length == 0)
            Log.Error($"Tutorial '{_id}' has no pages set for InputFlags '{fitting.InputFlags}'!", this);
        _activePageCollection = fitting;
        ShowPage(0);
    }

    void ShowPage(int index)
    {
        _pageIndex = index;
        var shown = _activePageCollection!.Pages.ElementAtOrDefault(index);
        // This runs over the pages of all collections, so that those for the former input are
        // hidden too. An empty collection makes shown null, which hides every page.
        foreach (var page in _pageCollections.SelectMany(pages => pages.Pages)) page.SetActive(page == shown);
        PageChanged.Raise();
    }
}

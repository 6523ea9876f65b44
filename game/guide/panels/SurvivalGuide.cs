/*
 * Shows one page of the handbook at a time and keeps the way back. Initialize must run first: it
 * creates the categories, the index and the listeners. Links and index entries then arrive as
 * events at OnPageOpenEvent, which calls Select; that finds the page, builds it if need be, swaps
 * it with the shown one and defers scrolling to the final update. The panel also provides
 * parameters for texts, so translation has to happen while it is registered with Texts.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The game's handbook: an index beside one page, and a way back through the pages that were read.</summary>
public sealed partial class SurvivalGuide : Panel, ISelectableGroupFirstSelectedProvider, ILocalizationGenderProvider
{
    /// <summary>
    /// Ids already handed out by GetUniquePageId. Initialize empties the set, so that ids from an
    /// earlier guide don't force numbers onto the new pages.
    /// </summary>
    static readonly PerScene<HashSet<string>> PageIds = new(() => []);

    [Authored] Transform _pagesParent = null!;
    [Authored] ScrollView _pageScrollRect = null!;
    [Authored] Button _previousButton = null!;
    [Authored] Button _closeButton = null!;
    [Authored] SceneObject _titleGameObject = null!;
    [Authored] Label _titleText = null!;
    [Authored] GuidePicture _titleImage = null!;

    /// <summary>Above the title: the category that the page is in.</summary>
    [Authored] Label _chapterText = null!;

    /// <summary>Shown in place of a page until one is chosen.</summary>
    [Authored] SceneObject _cover = null!;

    /// <summary>
    /// Pages left by going forward, the latest on top. Going back pops one and pushes none.
    /// </summary>
    readonly Stack<Page> _selectionStack = [];
    List<CategoryPage> _survivalGuide = [];
    SurvivalGuideProperties? _properties;
    bool _isClosing;

    public IReadOnlyList<CategoryPage> Categories => _survivalGuide;
    public Page? SelectedPage { get; private set; }
    public EGender LocalizationGender => EGender.Male;

    /// <summary>The id that was asked for, or with a number behind it if another page has it.</summary>
    public static string GetUniquePageId(string pageId, string pageName)
    {
        var id = pageId;
        // Add fails for a taken id, which is logged before the next is tried: with "axe" and
        // "axe_1" taken, two errors are logged and the page gets "axe_2".
        for (var number = 1; !PageIds.Value.Add(id); id = $"{pageId}_{number++}")
            Log.Error($"ID '{id}' for page '{pageName}' is already in use for another page!");
        return id;
    }

    public static void ClearPageIds() => PageIds.Value.Clear();

    protected override void OnEnabled()
    {
        Texts.AddProvider(this);
        _pageScrollRect.GoToTop();
        _indexScrollRect.GoToTop();
        FinalUpdate.RegisterOneShot(RevealSelectedPageIndex);
    }

    protected override void OnDisabled() => Texts.RemoveProvider(this);

    /// <summary>
    /// Remembered for OnPageOpenEvent: a closing panel can still be active, yet has to be displayed
    /// again.
    /// </summary>
    public override void OnContainerStateChanged(PanelContainerState state) => _isClosing = state == PanelContainerState.Closing;

    public void Initialize(SurvivalGuideProperties properties)
    {
        // Set before the guide is created, because GetParameterValue finds no figures while this
        // is null.
        _properties = properties;
        ClearPageIds();
        WithOwnParameters(() =>
        {
            _survivalGuide = properties.CreateSurvivalGuide();
            GenerateIndex(properties.CategoryIndexPrefab);
        });
        _titleGameObject.SetActive(false);
        _previousButton.Interactable = false;
        _previousButton.Clicked.Add(PreviousPage);
        _closeButton.Clicked.Add(() => GameManager.UIManager?.ClosePanel(ID));
        _searchField.ValueChanged.Add(Search);
        _searchField.Submitted.Add(_ => OpenFirstFound());
        GameEventDispatcher.AddListener(GameEventType.OpenSurvivalGuidePage, OnPageOpenEvent);
    }

    public bool HasPage(string pageId) => _survivalGuide.Exists(category => category.TryGetPage(out _, pageId));

    public void Select(string pageID, bool addToStack)
    {
        // Looked up before anything changes, so an unknown id leaves the shown page and the
        // history as they were.
        if (!TryGetPage(out var page, out var category, pageID))
        {
            Log.Error($"There is no page with that ID {pageID} present.", this);
            return;
        }
        // The old page is hidden before the new one is shown. If both are the same page, this
        // order leaves it visible.
        SelectedPage?.SetActive(false);
        // With A shown, opening B pushes A. Going back pops A and selects it with addToStack
        // false, so B isn't pushed.
        if (addToStack && SelectedPage is not null) _selectionStack.Push(SelectedPage);
        SelectedPage = page;
        page.SetActive(true);

        _cover.SetActive(false);
        _titleGameObject.SetActive(true);
        (_titleText.Text, _chapterText.Text) = (page.Name, category.Name);
        _titleImage.SceneObject.SetActive(page.Icon is not null);
        _titleImage.Show(page.Icon);
        _previousButton.Interactable = _selectionStack.Count > 0;

        // Both wait for the final update, and check then whether the panel is still active, as it
        // may have been closed meanwhile.
        FinalUpdate.RegisterOneShot(ResetPageScroll);
        FinalUpdate.RegisterOneShot(RevealSelectedPageIndex);
        StringEvent.Dispatch(GameEventType.SurvivalGuidePageOpened, page.ID);
    }

    public void PreviousPage()
    {
        // Pushing here would put the page just left on the stack, and the button would only switch
        // between two pages.
        if (_selectionStack.TryPop(out var page)) Select(page.ID, addToStack: false);
    }

    /// <summary>
    /// Names with the gender prefix are answered from the rest of the name, others from the guide's
    /// figures. Before Initialize the latter give null.
    /// </summary>
    string? ITextParameters.GetParameterValue(string name)
    {
        const string gendered = ILocalizationGenderProvider.Prefix;
        if (name.StartsWith(gendered, StringComparison.Ordinal))
            return ILocalizationGenderProvider.SelectGenderedText(name[gendered.Length..], LocalizationGender);
        return _properties is null ? null : GuideFigures.Find(name, _properties);
    }

    void OnPageOpenEvent(GameEvent? gameEvent)
    {
        // A link brings the id as a string, an index entry brings its page. An event with neither
        // selects nothing, but the panel is still displayed.
        if (((gameEvent as StringEvent)?.Data ?? (gameEvent as PageEvent)?.Page?.ID) is { } id) Select(id, addToStack: true);
        if (!SceneObject.ActiveInHierarchy || _isClosing) GameManager.UIManager?.DisplayPanel(ID);
    }

    /// <summary>Builds the page when it is first asked for.</summary>
    bool TryGetPage([NotNullWhen(true)] out Page? page, [NotNullWhen(true)] out CategoryPage? category, string pageId)
    {
        page = null;
        category = _survivalGuide.Find(candidate => candidate.TryGetPage(out _, pageId));
        if (category is null || !category.TryGetPage(out page, pageId)) return false;
        // A page without an existing parent object counts as not built, so a page already built is
        // reused when it is opened again.
        if (!page.Parent.Exists()) Build(page, category);
        return true;
    }

    /// <summary>
    /// Can run while the panel is closed, as OnPageOpenEvent selects before it displays; hence the
    /// wrapper around the translation.
    /// </summary>
    void Build(Page page, CategoryPage category) => WithOwnParameters(() =>
    {
        // Read first: a malformed file throws here, and leaves no half-built page behind.
        _ = page.WidgetContainers;
        page.GenerateWidgets(_properties!.PageParentPrefab.Root.Instantiate(category.GetTransform(_pagesParent)));
    });

    /// <summary>Texts are also translated while the panel is closed.</summary>
    void WithOwnParameters(Action translate)
    {
        Texts.AddProvider(this);
        try { translate(); }
        finally
        {
            // While enabled, the panel stays registered until OnDisabled. Otherwise the
            // registration ends here, even if translate throws.
            if (!IsActiveAndEnabled) Texts.RemoveProvider(this);
        }
    }

    void ResetPageScroll()
    {
        if (!_pageScrollRect.Exists() || !_pageScrollRect.IsActiveAndEnabled) return;
        // The content is laid out for the new page first, and leftover scrolling is stopped so
        // that it can't carry the view away from the top.
        _pageScrollRect.Content!.RebuildLayout();
        _pageScrollRect.StopMoving();
        _pageScrollRect.GoToTop();
    }
}

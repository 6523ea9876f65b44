/*
 * Builds the index, filters it by the search field and scrolls it to the shown page. GenerateIndex
 * fills _index, and searching, revealing and finding the first control all walk that list. A
 * search changes which entries are active, takes the categories out of their toggle group and
 * makes the accordion instant; StopSearching puts all three back. The lookups go by SelectedPage,
 * so they find nothing until Select has shown a page.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The index: one category is open at a time, but a search opens all that have a match.</summary>
public sealed partial class SurvivalGuide
{
    [Authored] InputFlags _selectableInputs = InputFlags.Joystick;
    [Authored] Accordion _indexAccordion = null!;
    [Authored] ToggleGroup _indexGroup = null!;
    [Authored] ScrollView _indexScrollRect = null!;
    [Authored] InputField _searchField = null!;
    [Authored] SceneObject _nothingFound = null!;

    readonly List<CategoryPageIndex> _index = [];
    /// <summary>
    /// The accordion's authored transition, kept by GenerateIndex because Search overwrites it with
    /// Instant and StopSearching needs it again.
    /// </summary>
    Accordion.Transition _accordionAnimation;

    public void Search(string text)
    {
        text = text.Trim();
        if (text.Length == 0)
        {
            StopSearching();
            return;
        }
        _indexAccordion.Mode = Accordion.Transition.Instant;
        // The second pass runs only if no name matches, and sets the entries anew. So if "iron" is
        // in one page's name, pages that merely mention iron stay hidden.
        var isFound = List(page => page.Name.Contains(text, StringComparison.InvariantCultureIgnoreCase))
            || List(page => page is Page read && read.Mentions(text));
        _nothingFound.SetActive(!isFound);
        _indexScrollRect.GoToTop();
    }

    /// <summary>For Enter. A gamepad's press on the field only asks for the letters.</summary>
    void OpenFirstFound()
    {
        // With a blank field no filter is in force, and Enter would open a page that nobody
        // searched for.
        if (WrackleInputManager.NeedsLetters || string.IsNullOrWhiteSpace(_searchField.Text)) return;
        _index.SelectMany(category => category.SubPageIndices)
            .FirstOrDefault(entry => entry.SceneObject.ActiveInHierarchy).OrNull()?.Select();
    }

    /// <summary>False when there are none.</summary>
    bool List(Predicate<IPage> isFound)
    {
        foreach (var category in _index)
        {
            var hasMatch = false;
            foreach (var entry in category.SubPageIndices)
            {
                var matches = isFound(entry.Page!);
                entry.SceneObject.SetActive(matches);
                hasMatch |= matches;
            }
            // Out of the group before it is opened, since the group keeps one category open and
            // several may have matches.
            category.Accordion!.Group = null;
            category.SceneObject.SetActive(hasMatch);
            category.Accordion.IsOn = hasMatch;
        }
        // Asks for ActiveSelf, so that the answer doesn't depend on whether the panel itself is
        // shown.
        return _index.Exists(category => category.SceneObject.ActiveSelf);
    }

    public void StopSearching()
    {
        foreach (var category in _index)
        {
            category.SceneObject.SetActive(true);
            foreach (var entry in category.SubPageIndices) entry.SceneObject.SetActive(true);
            // Closed while still outside the group, then put back. The index ends up folded,
            // whatever was open before the search.
            category.Accordion!.IsOn = false;
            category.Accordion.Group = _indexGroup;
        }
        _nothingFound.SetActive(false);
        _indexAccordion.Mode = _accordionAnimation;
    }

    /// <summary>The shown page's entry; where that is folded away or filtered out, the first heading.</summary>
    public bool TryGetFirstSelected([NotNullWhen(true)] out Selectable? control)
    {
        control = null;
        if (!WrackleInputManager.HasActiveInput(_selectableInputs)) return false;
        // Comes first because it may unfold the category, and the entry is tested for being active
        // right after.
        RevealSelectedPageIndex();
        if (!TryGetSelectedPageIndexSelectable(out _, out control) || !control.IsActiveAndEnabled)
            control = _index.Find(category => category.SceneObject.ActiveSelf).OrNull()?.Selectable;
        return control.Exists();
    }

    void GenerateIndex(CategoryPageIndex prefab)
    {
        foreach (var category in _survivalGuide)
        {
            var entry = prefab.Instantiate(_indexAccordion.Transform);
            _index.Add(entry);
            entry.Initialize(category);
            entry.Accordion!.Group = _indexGroup;
        }
        // The first category starts open, without its change being announced.
        _index.FirstOrDefault().OrNull()?.Accordion?.SetIsOnWithoutNotify(true);
        _accordionAnimation = _indexAccordion.Mode;
    }

    bool TryGetSelectedPageIndexSelectable([NotNullWhen(true)] out CategoryPageIndex? category,
        [NotNullWhen(true)] out Selectable? selectable)
    {
        // Goes from the back, so the last category that has the page wins. With no page selected
        // the loop doesn't run, and both results are null.
        for (var i = _index.Count - 1; i >= 0 && SelectedPage is not null; i--)
            if ((category = _index[i]).TryGetPageIndexSelectable(out selectable, SelectedPage)) return true;
        (category, selectable) = (null, null);
        return false;
    }

    /// <summary>Also after a link was followed, so that the reader sees where in the book it has led.</summary>
    void RevealSelectedPageIndex()
    {
        if (!IsActiveAndEnabled || !TryGetSelectedPageIndexSelectable(out var category, out var entry)) return;
        // An entry that the search has filtered out has no place to scroll to, so the index stays
        // as it is.
        if (!entry.SceneObject.ActiveSelf) return;

        // The category that closes mustn't still be moving when the entry's place is measured.
        var mode = _indexAccordion.Mode;
        _indexAccordion.Mode = Accordion.Transition.Instant;
        category.ToggleOn();
        // Restores the mode it found and not _accordionAnimation: during a search that mode is
        // Instant and must remain so.
        _indexAccordion.Mode = mode;
        _indexScrollRect.Content!.RebuildLayout();
        _indexScrollRect.Reveal(entry.RectTransform);
    }
}

/*
 * Holds the text of each version's changes and shows it in a pause menu window, one page per
 * version. Initialize compares the newest entry's name with the one kept in the preferences and
 * opens the window after an update; Display opens it on request. Both ways end in Show, which
 * keeps the page index in range and sets the text and buttons.
 */
namespace WrackleGame;

/// <summary>What a version brought: "=== x ===" is bold, "== x ==" a heading, "*", "**" and "***" are points of a list.</summary>
public sealed class ChangeLogText : Asset
{
    [Authored] string _text = "";

    public string Text => _text;
}

/// <summary>Tells what is new, page by page; by itself once after each update.</summary>
public sealed class ChangeLog : PauseMenuWindow
{
    const string LastSeen = "lastSeenChangeLog";

    /// <summary>The newest last.</summary>
    [Authored] ChangeLogText[] _changelogs = [];
    [Authored] Label _changesText = null!;
    [Authored] Button _previousPageButton = null!;
    [Authored] Button _nextPageButton = null!;
    [Authored] ScrollView _scrollRect = null!;

    int _currentChangelogIndex;

    public void Initialize()
    {
        if (_changelogs.Length == 0 || Preferences.GetString(LastSeen) == _changelogs[^1].Name) return;
        // To a new player everything is new.
        var isUpdate = Preferences.Has(LastSeen);
        // Comes after isUpdate is read, because from here on the key exists. A new player is thus
        // shown nothing now, but is told of the next update.
        Preferences.Set(LastSeen, _changelogs[^1].Name);
        Preferences.Flush();
        if (isUpdate) Display();
    }

    public void Display()
    {
        Enable();
        Show(_changelogs.Length - 1);
    }

    public void PreviousPage() => Show(_currentChangelogIndex - 1);

    public void NextPage() => Show(_currentChangelogIndex + 1);

    protected override void OnCreated()
    {
        base.OnCreated();
        _previousPageButton.Clicked.Add(PreviousPage);
        _nextPageButton.Clicked.Add(NextPage);
    }

    void Show(int index)
    {
        // The page buttons pass the index plus or minus one unchecked; a step past either end
        // stops here and leaves the page as it was.
        if (index < 0 || index >= _changelogs.Length) return;
        _currentChangelogIndex = index;
        _previousPageButton.Interactable = index > 0;
        _nextPageButton.Interactable = index < _changelogs.Length - 1;
        _changesText.Text = ParseText(_changelogs[index].Text);
        _scrollRect.NormalizedPosition = Vector2.One;
    }

    /// <summary>
    /// Longer marks go first, since they contain the shorter ones: "== " replaced before "=== "
    /// would leave a stray "=" in front of a size tag. "** Nets" becomes three spaces and "* Nets",
    /// and the last step turns that star into the bullet.
    /// </summary>
    public static string ParseText(string text) => text
        .Replace("=== ", "<b>").Replace(" ===", "</b>")
        .Replace("== ", "<size=26><b>").Replace(" ==", "</b></size>")
        .Replace("***", "      *").Replace("**", "   *").Replace("*", "•");
}

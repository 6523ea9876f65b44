/*
 * Fills the quest log and keeps its index and page on the same quest. OnOpened fetches the quests,
 * has each category pick its own, builds the index and then decides which quest to show. That
 * choice and later OpenQuestLogPage events both go through SetSelectedIndex, which moves the
 * highlight and loads the page.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The running and the completed quests by category, beside the page of the chosen one.</summary>
public sealed class QuestLog : Panel, ISelectableGroupFirstSelectedProvider
{
    [Authored] QuestCategory[] _categories = [];
    [Authored] ChildBehaviourCache<CategoryPageIndex> _categoryPrefab = null!;
    [Authored] QuestLogPage _questLogPage = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Button _closeButton = null!;

    QuestLogIndex? _selectedIndex;

    /// <summary>Kept from one opening to the next, for as long as it runs and nobody asks for another.</summary>
    Quest? _selectedQuest;

    /// <summary>
    /// A quest whose type is in no category stays out of the log, and doesn't count when
    /// CanBeOpened looks for something to show.
    /// </summary>
    QuestType[] LoggedQuestTypes => [.. _categories.SelectMany(category => category.QuestTypes)];

    public override void Initialize() => _closeButton.Clicked.Add(ClickClose);

    public override bool CanBeOpened(PanelID id, IPanelContext? context) =>
        base.CanBeOpened(id, context) && StoryManager.TryGetLogQuests(out _, LoggedQuestTypes);

    public bool TryGetFirstSelected([NotNullWhen(true)] out Selectable? control) =>
        (control = _selectedIndex.OrNull()?.Selectable).Exists();

    protected override void OnOpened(IPanelContext? context)
    {
        StoryManager.TryGetLogQuests(out var quests, LoggedQuestTypes);
        _categoryPrefab.Reset();
        foreach (var category in _categories)
        {
            category.Populate(quests);
            if (category.SubPages.Count > 0) _categoryPrefab.Get(true).Initialize(category);
        }
        _categoryPrefab.Trim();

        // A quest passed as context wins; then the kept one if it is still started; then the
        // story's own choice.
        if (context is Quest asked) _selectedQuest = asked;
        else if (_selectedQuest is not { QuestState: Quest.State.Started }) StoryManager.TryGetQuestLogQuest(out _selectedQuest);
        // If the chosen quest has no line, as when no category covers its type, the first logged
        // quest is shown.
        SetSelectedIndex(FindIndex(_selectedQuest) ?? FindIndex(quests.FirstOrDefault()));
        _selectedIndex.OrNull()?.Parent.OrNull()?.ToggleOn();
        _selectableGroup.Initialize(true);
        // Removed before it is added, so that opening twice without a close can't register the
        // listener twice.
        GameEventDispatcher.RemoveListener(GameEventType.OpenQuestLogPage, OnOpenPage);
        GameEventDispatcher.AddListener(GameEventType.OpenQuestLogPage, OnOpenPage);
    }

    protected override void OnClose() => GameEventDispatcher.RemoveListener(GameEventType.OpenQuestLogPage, OnOpenPage);

    [OnlyAlive]
    QuestLogIndex? FindIndex(Quest? quest)
    {
        for (var i = 0; quest is not null && i < _categoryPrefab.Count; i++)
            if (_categoryPrefab[i].TryGetPageIndex<QuestLogIndex>(out var index, quest)) return index;
        return null;
    }

    void OnOpenPage(GameEvent? gameEvent) => SetSelectedIndex((gameEvent as PageEvent)?.Index as QuestLogIndex);

    void SetSelectedIndex(QuestLogIndex? index)
    {
        // An event of another kind arrives here as null and leaves the selection as it was.
        if (!index.Exists() || index.Quest is null) return;
        // The old line is switched off first, so choosing the current line again still leaves it
        // active.
        _selectedIndex.OrNull()?.SetActivePageIndex(false);
        (_selectedIndex, _selectedQuest) = (index, index.Quest);
        index.SetActivePageIndex(true);
        _questLogPage.Initialize(index.Quest);
    }
}

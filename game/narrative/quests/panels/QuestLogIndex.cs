/*
 * Keeps one line of the quest log's index in step with its quest. While enabled, it listens to
 * quest events, upon which Refresh sets the icons, and to focus changes, which select the line
 * when the focus lands on it. OnDisabled must remove the same three listeners that OnEnabled adds.
 */
namespace WrackleGame;

/// <summary>A quest's line in the log's index. A gamepad opens its page by moving onto it.</summary>
public sealed class QuestLogIndex : PageIndex
{
    [Authored] Image _questIcon = null!;

    /// <summary>On the quest that the objectives display shows.</summary>
    [Authored] SceneObject _trackedIcon = null!;
    [Authored] SceneObject _completedIcon = null!;

    public Quest? Quest => Page as Quest;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        FocusManager.SelectionChanged.Add(OnSelectionChanged);
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, Refresh);
        GameEventDispatcher.AddListener(GameEventType.QuestTracked, Refresh);
        Refresh(null);
    }

    protected override void OnDisabled()
    {
        FocusManager.SelectionChanged.Remove(OnSelectionChanged);
        GameEventDispatcher.RemoveListener(GameEventType.QuestUpdated, Refresh);
        GameEventDispatcher.RemoveListener(GameEventType.QuestTracked, Refresh);
    }

    public override void Initialize(IPage page)
    {
        base.Initialize(page);
        _questIcon.Sprite = Quest?.Properties.IndexIcon;
        Refresh(null);
    }

    void Refresh(GameEvent? gameEvent)
    {
        // The line may be enabled before it has a page. The icons are then left alone until
        // Initialize sets the page and refreshes again.
        if (Quest is not { } quest) return;
        _trackedIcon.SetActive(StoryManager.IsActiveQuest(quest));
        _completedIcon.SetActive(quest.IsCompleted);
    }

    void OnSelectionChanged(SceneObject? selected)
    {
        if (selected == Selectable.SceneObject) Select();
    }
}

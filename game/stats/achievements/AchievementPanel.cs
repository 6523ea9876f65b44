namespace WrackleGame;

/// <summary>
/// Announces finished quests and new achievements, one at a time and quests first. It goes by itself or with a click, and waits
/// unseen while a menu, a question or a talk stops the game, during the story's scenes, and while it would lie on a window or on
/// the place where the player builds.
/// </summary>
public sealed class AchievementPanel : Panel, IPointerClickHandler
{
    [Authored] CanvasGroup _group = null!;
    [Authored] QuestCompletedPopup _questCompletedPopup = null!;
    [Authored] float _questCompletedDuration;
    [Authored] AchievementUnlockedPopup _achievementUnlockedPopup = null!;
    [Authored] float _achievementUnlockedDuration;

    readonly Queue<Quest> _questQueue = [];
    readonly Queue<AchievementBase> _achievementQueue = [];
    float _openDuration, _openTime;

    protected override void OnLateFrame()
    {
        // What a loaded game unlocks at once mustn't come and go behind the loading screen.
        if (LoadingScreen.IsLoading) return;
        var mustWait = WrackleInputManager.Front >= Front.Tool;
        (_group.Alpha, _group.CatchesPointer) = mustWait ? (0, false) : (1, true);
        if (mustWait) return;
        _openTime += GameSpeedManager.UnscaledDeltaTime;
        if (_openTime > _openDuration) GameManager.UIManager?.ClosePanel(ID);
    }

    protected override void OnDisabled()
    {
        if (_questQueue.Count + _achievementQueue.Count > 0) FinalUpdate.RegisterOneShot(DequeueAchievement);
    }

    public override bool CanBeOpened(PanelID id, IPanelContext? context) => id == ID && context is (Quest or AchievementBase);

    public override bool Open(PanelID id, IPanelContext? context) => id == ID && context switch
    {
        Quest quest => OpenQuest(quest),
        AchievementBase achievement => OpenAchievement(achievement),
        _ => false,
    };

    public bool OpenQuest(Quest quest)
    {
        if (IsOpen()) _questQueue.Enqueue(quest);
        else if (TryShow(quest, _questCompletedDuration)) _questCompletedPopup.Activate(quest);
        return IsOpen();
    }

    public bool OpenAchievement(AchievementBase achievement)
    {
        if (IsOpen()) _achievementQueue.Enqueue(achievement);
        else if (TryShow(achievement, _achievementUnlockedDuration)) _achievementUnlockedPopup.Activate(achievement);
        return IsOpen();
    }

    // Its time is over, also when the next one is announced while it goes.
    public void OnPointerClick(PointerEvent e) => _openTime = _openDuration;

    public void DequeueAchievement()
    {
        if (!this.Exists() || IsOpen() || GameManager.UIManager is not { } ui) return;
        if (_questQueue.TryDequeue(out var quest)) ui.DisplayPanel(quest);
        if (_achievementQueue.TryDequeue(out var achievement)) ui.DisplayPanel(achievement);
    }

    bool TryShow(IPanelContext context, float duration)
    {
        _questCompletedPopup.SceneObject.SetActive(false);
        _achievementUnlockedPopup.SceneObject.SetActive(false);
        (_openTime, _openDuration) = (0, duration);
        return base.Open(context.PanelID, context);
    }
}

namespace WrackleGame;

/// <summary>The card at the left with the objectives of the tracked quest, or of the last one started.</summary>
public sealed class ObjectivesHandler : SceneBehaviour
{
    [Authored] Label _title = null!;
    [Authored] Button _titleButton = null!;
    [Authored] ChildBehaviourCache<QuestObjectiveDisplay> _objectivesDisplays = null!;
    [Authored] Button _reopenQuestDialogueButton = null!;

    /// <summary>
    /// Names a quest that has no place here, as while another is pinned, so that nobody thinks that there is none.
    /// </summary>
    [Authored] Label _otherQuest = null!;
    [Authored] Button _otherQuestButton = null!;
    [Authored] TermRef _otherQuestText;

    Quest? _currentQuest, _namedQuest;

    protected override void OnCreated()
    {
        base.OnCreated();
        _reopenQuestDialogueButton.Clicked.Add(ReopenQuestDialogue);
        _titleButton.Clicked.Add(() => OpenLog(_currentQuest));
        _otherQuestButton.Clicked.Add(() => OpenLog(_namedQuest));
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, OnQuestDisplayRefresh);
        GameEventDispatcher.AddListener(GameEventType.QuestTracked, OnQuestDisplayRefresh);
        GameEventDispatcher.AddListener(GameEventType.QuestAbandoned, OnQuestDisplayRefresh);
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
        GameEventDispatcher.AddListener(GameEventType.CompassBearingTargetUpdate, OnObjectiveUpdated);
        Texts.LanguageChanged.Value.Add(Refresh);
        Refresh();
    }

    protected override void OnLateFrame() =>
        _reopenQuestDialogueButton.Interactable = DialoguePanel.Instance is { CanBeAsked: true };

    public void ReopenQuestDialogue() => _currentQuest?.RepeatLastDialogue();

    static void OpenLog(Quest? quest) => GameManager.UIManager?.DisplayPanel(PanelID.QuestLogPanel, quest);

    void OnQuestDisplayRefresh(GameEvent? gameEvent) => Refresh();

    void Refresh() => Show(StoryManager.TryGetActiveQuest(out var quest) && quest.HasActiveVisibleObjectives() ? quest : null);

    // Every line, since the objective may be a child of one that is shown.
    void OnObjectiveUpdated(GameEvent? gameEvent)
    {
        for (var i = 0; i < _objectivesDisplays.Count; i++) _objectivesDisplays[i].UpdateDisplay();
    }

    void Show(Quest? quest)
    {
        _currentQuest = quest;
        QuestObjectiveDisplay.Fill(_objectivesDisplays, quest);
        SceneObject.SetActive(quest is not null);
        if (quest is null) return;
        _title.Text = quest.Properties.QuestTitle.Text;
        _reopenQuestDialogueButton.SceneObject.SetActive(quest.CanRepeatLastDialogue);
        _namedQuest = StoryManager.FindOther(quest);
        _otherQuestButton.SceneObject.SetActive(_namedQuest is not null);
        _otherQuest.Text = _otherQuestText.Text.Replace("%NAME%", _namedQuest?.Properties.QuestTitle.Text);
    }
}

namespace WrackleGame;

/// <summary>The right half of the log: one quest, and the pin that keeps it in the objectives display.</summary>
public sealed class QuestLogPage : Component
{
    [Authored] Label _titleField = null!, _descriptionField = null!;
    [Authored] Image _icon = null!;
    [Authored] Toggle _toggle = null!;
    [Authored] SceneObject _objectivesSection = null!;
    [Authored] ChildBehaviourCache<QuestObjectiveDisplay> _objectivePrefab = null!;
    [Authored] SceneObject _completedStamp = null!;

    Quest? _quest;

    protected override void OnCreated() => _toggle.ValueChanged.Add(OnTrackingToggled);

    // The town goes on behind the log.
    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, OnQuestChanged);
        GameEventDispatcher.AddListener(GameEventType.QuestObjectiveUpdated, OnQuestChanged);
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.QuestUpdated, OnQuestChanged);
        GameEventDispatcher.RemoveListener(GameEventType.QuestObjectiveUpdated, OnQuestChanged);
    }

    public void Initialize(Quest quest)
    {
        _quest = quest;
        _titleField.Text = quest.Properties.QuestTitle.Text;
        _descriptionField.Text = quest.Properties.QuestDescription.Text;
        _icon.Sprite = quest.Properties.PageIcon;
        _toggle.SceneObject.SetActive(!quest.IsCompleted);
        _toggle.SetIsOnWithoutNotify(quest.Tracked);
        _completedStamp.SetActive(quest.IsCompleted);
        QuestObjectiveDisplay.Fill(_objectivePrefab, quest);
        _objectivesSection.SetActive(_objectivePrefab.Count > 0);
    }

    void OnQuestChanged(GameEvent? gameEvent)
    {
        if (_quest is not null) Initialize(_quest);
    }

    void OnTrackingToggled(bool isOn)
    {
        if (isOn) _quest?.StartTracking();
        else _quest?.StopTracking();
    }
}

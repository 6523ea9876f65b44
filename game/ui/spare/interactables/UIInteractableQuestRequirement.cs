namespace WrackleGame;

/// <summary>There is something in the quest log. Once there was, the log can always be opened.</summary>
public sealed class UIInteractableQuestRequirement : UIInteractableRequirementBase
{
    protected override bool ReturnIsMet() =>
        IsMet || GameManager.UIManager is { } ui && ui.CanDisplayPanel(PanelID.QuestLogPanel);

    protected override void OnEnabled()
    {
        GameEventDispatcher.AddListener(GameEventType.QuestStarted, Check);
        GameEventDispatcher.AddListener(GameEventType.QuestUpdated, Check);
        Check();
    }

    protected override void OnDisabled()
    {
        GameEventDispatcher.RemoveListener(GameEventType.QuestStarted, Check);
        GameEventDispatcher.RemoveListener(GameEventType.QuestUpdated, Check);
    }
}

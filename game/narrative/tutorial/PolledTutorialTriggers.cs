/*
 * Looks at the state of the game on each Update and fires through Trigger, which sends notice and
 * follow-up only the first time; TutorialTrigger stops updating a trigger once it has fired.
 */
namespace WrackleGame;

public sealed class DrifterExpertiseTrigger : TutorialNotificationTriggerBase
{
    public override void Update()
    {
        if (GameManager.UIManager?.IsPanelOpen(PanelID.ExpertisePanel) is true)
            Trigger(GameEventType.DrifterExpertisePanelOpened);
    }
}

public sealed class DrifterManagementTrigger : TutorialNotificationTriggerBase
{
    public override void Update()
    {
        if (GameManager.UIManager?.IsPanelOpen(PanelID.AssignmentPanel) is true) Trigger(GameEventType.DrifterDutiesPanelOpened);
    }
}

public sealed class TownBeautyTrigger : TutorialNotificationTriggerBase
{
    [Authored] int _beautyThreshold;

    public override void Update()
    {
        // A threshold of 10 fires at a score of 10 or less. Without a player community the
        // comparison is with null, and nothing fires.
        if (Community.PlayerCommunity?.BeautyScore <= _beautyThreshold) Trigger(GameEventType.UglyTownReached);
    }
}

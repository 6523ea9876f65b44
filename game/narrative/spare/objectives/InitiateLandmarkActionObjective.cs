/*
 * Completes when work of the authored action's class begins at a landmark. IsCompleted asks the
 * statistics for work in progress, which covers work begun before the objective, while the working
 * notification reports what begins afterwards.
 */
namespace WrackleGame;

/// <summary>Set somebody to a kind of work at any landmark.</summary>
public sealed class InitiateLandmarkActionObjective : QuestObjectiveBase
{
    /// <summary>Every action of its class counts.</summary>
    [Authored] LandmarkAction _action = null!;

    /// <summary>
    /// Adds the landmark talk moments to the supported triggers, which IsObjectInContext then
    /// resolves to a landmark.
    /// </summary>
    public InitiateLandmarkActionObjective() => _supportedDialogueTriggers.AddRange(LandmarkTalks.Moments);

    public override bool IsCompleted() =>
        base.IsCompleted() || GameManager.GameStatsManager.GetLandmarkActionsInProgressCount(_action) > 0;

    public override void Initialize()
    {
        // An objective found complete at the start needs no listener.
        if (!InitializeIsCompleted()) Listen(GameEventType.LandmarkNotificationWorking, OnWorking);
    }

    public override string GetNonLocalizedDescription() => $"Initiate Landmark Action: {_action.Title.Text}";

    public override string? GetParameterValue(string name) =>
        name == "LANDMARKACTION" ? _action.Title.Text : base.GetParameterValue(name);

    public override bool IsObjectInContext(object? target, DialogueTriggerType dialogueTriggerType) =>
        LandmarkTalks.LandmarkOf(target, dialogueTriggerType) is ActionsBehaviour landmark
        && landmark.ReturnHasLandmarkAction(_action);

    void OnWorking(GameEvent? gameEvent)
    {
        // Compares exact runtime types, so a subclass of the authored action does not count; an
        // event without an action never matches.
        if ((gameEvent as LandmarkNotificationEvent)?.LandmarkAction?.GetType() == _action.GetType()) SetCompleted(true, true);
    }
}

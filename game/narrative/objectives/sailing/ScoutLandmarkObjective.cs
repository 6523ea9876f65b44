/*
 * Completes when the landmark held by a quest variable is scouted or selected. Initialize finishes
 * at once if either has already happened; otherwise it waits for the landmark's update event and
 * the selection event, whichever comes first.
 */
namespace WrackleGame;

/// <summary>Get a good look at a landmark: from close by, from a lookout, or farther off by selecting it.</summary>
public sealed class ScoutLandmarkObjective : QuestObjectiveBase
{
    [Authored] int _landmarkVariable;

    LandmarkSpawner? _landmark;

    public override void Initialize()
    {
        if (IsCompleted()) return;
        _landmark = Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);
        if (_landmark is null) Log.Error("Unable to initialize ScoutLandmarkObjective");
        // A missing landmark completes the objective too, so that the quest doesn't wait for
        // something that can't happen.
        if (_landmark is null or { ScoutingState: ScoutingState.Scouted } or { LandmarkBehaviour.WasSelected: true })
        {
            SetCompleted(true, true);
            return;
        }
        _landmark.UpdatedEvent.AddOnce(OnLandmarkUpdated);
        CompleteOn<LandmarkNotificationEvent>(GameEventType.LandmarkSelected,
            selected => selected.LandmarkBehaviour == _landmark.LandmarkBehaviour);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        // Initialize may have returned before it set _landmark, hence the null check.
        _landmark?.UpdatedEvent.Remove(OnLandmarkUpdated);
    }

    void OnLandmarkUpdated(ISpawner landmark)
    {
        if (landmark.ScoutingState == ScoutingState.Scouted) SetCompleted(true, true);
    }
}

/*
 * Sets one landmark action on or off from within a dialogue. TriggerEvent offers the selected
 * landmark to TrySetActionActive first and the world's nearest fitting one second, stops at the
 * first success, and logs an error if neither takes it.
 */
namespace WrackleGame;

/// <summary>Switches an action of the selected landmark, or else of the nearest fitting one, within swimming reach.</summary>
public sealed class DialogueEventToggleLandmarkAction : IDialogueEvent
{
    [Authored] ILandmarkBehaviourProvider? _landmark;
    [Authored] GameEventType _actionToToggle;
    [Authored] bool _actionStateToSet = true;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (TrySetActionActive(Selector.ReturnSelectedObjectComponent<Landmark>(ObjectType.Landmark).OrNull()?.Behaviour)) return;
        if (WorldManager.TryReturnWorld(out var world)
            && TrySetActionActive(world.GetNearestLandmarkOfType(_landmark, _actionToToggle)?.LandmarkBehaviour)) return;
        Log.Error($"Could not find an appropriate landmark of type \"{_landmark?.Name ?? "Any"}\" "
            + $"with action \"{_actionToToggle}\" to toggle!");
    }

    /// <summary>
    /// A null behaviour, one without actions, or a landmark gone or out of reach gives false, which
    /// sends TriggerEvent on to its next candidate.
    /// </summary>
    public bool TrySetActionActive(LandmarkBehaviour? behaviour) =>
        behaviour is ActionsBehaviour actions && actions.Landmark.Exists() && actions.Landmark.IsInSwimmingRadius()
        && actions.TrySetActionActive(_actionToToggle, _actionStateToSet);
}

namespace WrackleGame;

/// <summary>A landmark of that kind, with something left to do, lies where the drifters can go.</summary>
public sealed class DialogueConditionLandmarkInReach : IDialogueCondition
{
    [Authored] ILandmarkBehaviourProvider _landmark = null!;

    public bool IsMet() => WorldManager.TryReturnWorld(out var world) && world.AllLandmarks.Any(place =>
        place.LandmarkBehaviour is { } landmark && _landmark.ReturnIsLandmarkBehaviour(landmark)
        && !landmark.ReturnIsCompleted() && landmark.IsInReach());
}

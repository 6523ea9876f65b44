namespace WrackleGame;

/// <summary>The moments at which an objective's talk is about a landmark.</summary>
static class LandmarkTalks
{
    public static IReadOnlyList<DialogueTriggerType> Moments =>
        [DialogueTriggerType.OnLandmarkSelected, DialogueTriggerType.OnLandmarkRegionEntered];

    /// <summary>None at any other moment.</summary>
    public static LandmarkBehaviour? LandmarkOf(object? target, DialogueTriggerType moment) =>
        Moments.Contains(moment) ? target as LandmarkBehaviour : null;
}

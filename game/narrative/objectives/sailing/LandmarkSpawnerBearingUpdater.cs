namespace WrackleGame;

/// <summary>Asks nothing of the player: it gives bearings to some landmarks of a region, and is done.</summary>
public sealed class LandmarkSpawnerBearingUpdater : QuestObjectiveBase
{
    [Authored] WorldMapScoutingId _scoutingIds;
    [Authored] BearingFeatures _bearingFeatures;

    /// <summary>A landmark in that region.</summary>
    [Authored] int _landmarkVariable;

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (IsCompleted()) return;
        foreach (var landmark in Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable)?.Region?.Landmarks ?? [])
            if ((landmark.ScoutingId & _scoutingIds) != 0) landmark.SetBearingFeatures(_bearingFeatures);
        SetCompleted(true, true);
    }
}

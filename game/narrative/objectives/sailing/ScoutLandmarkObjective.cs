namespace WrackleGame;

/// <summary>Get a good look at a landmark: from close by, or from a lookout.</summary>
public sealed class ScoutLandmarkObjective : QuestObjectiveBase
{
    [Authored] int _landmarkVariable;

    LandmarkSpawner? _landmark;

    public override void Initialize()
    {
        if (IsCompleted()) return;
        _landmark = Quest?.GetVariableValue<LandmarkSpawner>(this, _landmarkVariable);
        if (_landmark is null) Log.Error("Unable to initialize ScoutLandmarkObjective");
        if (_landmark is null or { ScoutingState: ScoutingState.Scouted }) SetCompleted(true, true);
        else _landmark.UpdatedEvent.AddOnce(OnLandmarkUpdated);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        _landmark?.UpdatedEvent.Remove(OnLandmarkUpdated);
    }

    void OnLandmarkUpdated(ISpawner landmark)
    {
        if (landmark.ScoutingState == ScoutingState.Scouted) SetCompleted(true, true);
    }
}

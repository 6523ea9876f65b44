namespace WrackleGame;

/// <summary>Sails round a landmark, which brings out the actions that wait for that.</summary>
public sealed class LandmarkActionScout : LandmarkAction
{
    public override GameEventType InteractableEventType => GameEventType.None;

    public override void InitializeUI(LandmarkPanel panel) =>
        panel.ReturnLandmarkActionUI<LandmarkActionScoutUI>().Initialize(this);

    protected override Project? ReturnProject() => ReturnProject(ProjectSettings.Instance.ScoutLandmark);

    protected override void OnCompleted()
    {
        _landmarkBehaviour.SetScouted();
        LandmarkNotificationEvent.Update(_landmarkBehaviour, this);
    }
}

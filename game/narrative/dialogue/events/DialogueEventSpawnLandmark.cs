namespace WrackleGame;

public sealed class DialogueEventSpawnLandmark : IDialogueEvent
{
    [Authored] ILandmarkBehaviourProvider _landmark = null!;
    [Authored] LandmarkPicker.Settings _landmarkPickerSettings = new();

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (!_landmarkPickerSettings.Spawn(out _, _landmark))
            Log.Exception(new ArgumentException($"Failed to spawn landmark {_landmark}!"));
    }
}

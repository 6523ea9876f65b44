/*
 * Spawns the authored landmark by the picker settings. The bearing features need the place that
 * this yields, so a failed spawn is logged and sets none.
 */
namespace WrackleGame;

public sealed class DialogueEventSpawnLandmark : IDialogueEvent
{
    [Authored] ILandmarkBehaviourProvider _landmark = null!;
    [Authored] LandmarkPicker.Settings _landmarkPickerSettings = new();
    [Authored] BearingFeatures _bearingFeatures;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_landmarkPickerSettings.Spawn(out var place, _landmark)) place.SetBearingFeatures(_bearingFeatures);
        else Log.Exception(new ArgumentException($"Failed to spawn landmark {_landmark}!"));
    }
}

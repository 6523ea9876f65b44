/*
 * Spawns a drifter where the picker settings allow and gives that place its bearing features. The
 * profile is the main speaker's or the authored one, without falling back from one to the other; a
 * missing profile is logged like a failed spawn.
 */
namespace WrackleGame;

public sealed class DialogueEventSpawnDrifter : IDialogueEvent
{
    [Authored] bool _spawnSpeaker = true;
    [Authored] AgentProfile? _drifterProfile;
    [Authored] LandmarkPicker.Settings _spawnSettings = new();
    [Authored] BearingFeatures _bearingFeatures;

    public void TriggerEvent(Dialogue? dialogue)
    {
        var profile = _spawnSpeaker ? dialogue?.MainSpeaker?.AgentProfile : _drifterProfile;
        if (profile is not null && profile.Spawn(_spawnSettings, out var place)) place.SetBearingFeatures(_bearingFeatures);
        else Log.Exception(new ArgumentException($"Failed to spawn drifter {profile}!"));
    }
}

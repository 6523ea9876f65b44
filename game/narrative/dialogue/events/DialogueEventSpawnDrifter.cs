namespace WrackleGame;

public sealed class DialogueEventSpawnDrifter : IDialogueEvent
{
    [Authored] bool _spawnSpeaker = true;
    [Authored] AgentProfile? _drifterProfile;
    [Authored] LandmarkPicker.Settings _spawnSettings = new();

    public void TriggerEvent(Dialogue? dialogue)
    {
        var profile = _spawnSpeaker ? dialogue?.MainSpeaker?.AgentProfile : _drifterProfile;
        if (profile?.Spawn(_spawnSettings) != true) Log.Exception(new ArgumentException($"Failed to spawn drifter {profile}!"));
    }
}

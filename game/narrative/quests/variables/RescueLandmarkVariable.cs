using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Somebody to be rescued. Reading it as a landmark puts them into the world; reading who it is doesn't.</summary>
public sealed class RescueLandmarkVariable : QuestLandmarkVariableBase
{
    public enum Mode { AgentProfile = 0, QuestGiver = 1, QuestVariable = 2, Any = 3 }

    [Authored] Mode _mode;
    [Authored] AgentProfile? _actorProfile;
    [Authored] QuestVariableReference _questVariable = new();
    [Authored] ILandmarkPickerSettings _spawnSettings = new LandmarkPicker.Settings();

    public override void SetOwningQuest(Quest quest)
    {
        base.SetOwningQuest(quest);
        _spawnSettings.SetOwningQuest(quest);
    }

    public override bool ConditionsAreMet(QuestProperties questProperties) => _spawnSettings.CanSpawn();

    public override T? Get<T>() where T : class
    {
        if (TryGetActorProfile(out var profile) && profile is T asProfile) return asProfile;
        if (TryGetActorDescriptor(out var descriptor) && descriptor is T asDescriptor) return asDescriptor;
        return typeof(T).IsAssignableFrom(typeof(LandmarkSpawner)) ? base.Get<T>() : null;
    }

    public bool TryGetActorProfile([NotNullWhen(true)] out AgentProfile? profile) => (profile = _mode switch
    {
        Mode.AgentProfile => _actorProfile,
        Mode.QuestGiver => OwningQuest?.QuestGiver?.AgentProfile,
        Mode.QuestVariable => _questVariable.GetValue<AgentProfile>(),
        _ => null,
    }) is not null;

    public bool TryGetActorDescriptor([NotNullWhen(true)] out AgentDescriptor? descriptor) => (descriptor = _mode switch
    {
        Mode.AgentProfile => _actorProfile?.GetDescriptor(),
        Mode.QuestGiver => OwningQuest?.QuestGiver,
        Mode.QuestVariable => _questVariable.GetValue<AgentDescriptor>(),
        _ => null,
    }) is not null;

    protected override LandmarkSpawner? GetLandmarkSpawner()
    {
        LandmarkSpawner? spawner = null;
        if (TryGetActorDescriptor(out var waiting) && WorldManager.TryReturnWorld(out var world)
            && world.TryFindWaiting(waiting, out spawner, out _)) return spawner;
        if (TryGetActorProfile(out var profile)) profile.Spawn(_spawnSettings, out spawner);
        else if (TryGetActorDescriptor(out var descriptor)) _spawnSettings.SpawnDrifter(out spawner, descriptor, null, null);
        // It happens in play, while the row of tiles can't grow.
        if (spawner is null) Log.Info("RescueLandmarkVariable was unable to spawn rescue landmark.");
        return spawner;
    }
}

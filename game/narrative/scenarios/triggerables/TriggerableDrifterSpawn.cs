/*
 * Spawns a castaway landmark through the authored picker settings, then starts an optional
 * dialogue with this object as its context. Trigger keeps the spawner and the triggering actor in
 * fields, and TryGetLandmark and TryGetActorDescriptor hand them to the talk, so both fields must
 * be set before the dialogue is triggered. Resume starts only the talk and spawns nothing.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Puts a castaway into the sea ahead, with a bearing and a word about it.</summary>
public sealed class TriggerableDrifterSpawn : ScenarioTriggerableBase, IDialogueContextProvider
{
    public enum Mode { Random = 0, Specific = 1 }

    [Authored] Mode _mode;
    [Authored] AgentProfile? _actorProfile;
    [Authored] BearingFeatures _bearingFeatures = BearingFeatures.Compass | BearingFeatures.Marker;
    [Authored] ILandmarkPickerSettings _landmarkPickerSettings = LandmarkPicker.Settings.ForCastaways();
    [Authored] DialogueTrigger? _dialogueTrigger;

    LandmarkSpawner? _landmarkSpawner;
    AgentDescriptor? _triggerActor;

    public DialogueTreeProperties? DialogueProperties => null;

    public IReadOnlyList<DialogueTriggerType> SupportedTriggers => [];

    protected override object? Subject => Profile;

    /// <summary>
    /// Null in Random mode even if a profile is still authored, so the presence check, the
    /// descriptor and the landmark choice all ignore it together.
    /// </summary>
    AgentProfile? Profile => _mode == Mode.Specific ? _actorProfile : null;

    public bool IsObjectInContext(object? target, DialogueTriggerType type) => false;

    public bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor)
    {
        // Only LandmarkDrifter is answered from the stored actor; if that is null, the story's own
        // context is asked, as for the other types.
        descriptor = actorType == DialogueContext.ActorType.LandmarkDrifter ? _triggerActor : null;
        return descriptor is not null || StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);
    }

    public bool TryGetLandmark([NotNullWhen(true)] out LandmarkSpawner? spawner) => (spawner = _landmarkSpawner) is not null;

    public override InterruptedTalk? GetInterruptedTalk() => InterruptedTalk.Of(_dialogueTrigger);

    /// <summary>The castaway is there already.</summary>
    public override void Resume(InterruptedTalk talk) => _dialogueTrigger?.Trigger(this, null);

    protected override bool Trigger(AgentDescriptor? actor)
    {
        // Checked before anything is spawned, so a known person who is already about is refused
        // without leaving a landmark behind.
        if (Profile is { } known && IsElsewhere(known)) return false;
        var castaway = Profile?.GetDescriptor() ?? AgentDescriptor.CreateInstance();
        if (!_landmarkPickerSettings.SpawnDrifter(out _landmarkSpawner, castaway, null, Profile?.Landmark)) return false;
        _landmarkSpawner.SetBearingFeatures(_bearingFeatures);
        _triggerActor = actor;
        _dialogueTrigger?.Trigger(this, null);
        return true;
    }

    /// <summary>Whoever has called by radio waits on a raft already, or has come aboard since, and may have died there.</summary>
    static bool IsElsewhere(AgentProfile known) => GameManager.RadioMessagesManager.HasEverJoined(known)
        || (WorldManager.TryReturnWorld(out var world) && world.TryFindWaiting(known.GetDescriptor(), out _, out _));
}

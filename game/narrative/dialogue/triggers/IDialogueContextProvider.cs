/*
 * Gives a trigger its dialogue tree, supported types, cast and place through its owner; members
 * with bodies are defaults that an implementer can replace.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The owner of dialogue triggers: it says what they are about and who speaks.</summary>
public interface IDialogueContextProvider
{
    DialogueTreeProperties? DialogueProperties { get; }

    IReadOnlyList<DialogueTriggerType>? SupportedTriggers { get; }

    bool IsObjectInContext(object? target, DialogueTriggerType triggerType);

    /// <summary>
    /// Assigns null and then compares it, so the default answer is false with no speaker.
    /// </summary>
    bool TryGetMainSpeaker(out AgentDescriptor? speaker) => (speaker = null) is not null;

    bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);

    bool TryGetLandmark([NotNullWhen(true)] out LandmarkSpawner? landmark) => (landmark = null) is not null;
}

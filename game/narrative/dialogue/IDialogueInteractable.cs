using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum DialogueResponseType { None = 0, EndOfDialogue = 1, Yes = 2, No = 3, CompleteObjective = 4 }

/// <summary>Somebody or something that starts a dialogue, and hears how the player answers.</summary>
public interface IDialogueInteractable
{
    DialogueTreeProperties? DialogueProperties { get; }

    bool IsRadioMessage => false;

    /// <summary>Whether its dialogue waits while another one runs; otherwise it is dropped.</summary>
    bool Queue => true;

    /// <summary>What it has to say was true when it asked, and isn't any more. It is left unsaid then.</summary>
    bool IsOutdated => false;

    /// <summary>What its dialogue asks for has been done or begun: it ends.</summary>
    bool IsOver => false;

    /// <summary>Seconds of game time before its dialogue starts.</summary>
    float Delay => 0;

    /// <summary>Its first line is on the screen. Until then others may have been heard out.</summary>
    void OnDialogueStarted() { }

    /// <param name="dialogue">None when the dialogue ended without having begun.</param>
    void OnDialogueResponse(DialogueResponseType response, Dialogue? dialogue);

    bool TryGetEntryPoint(out DialogueNodeProperties? entryPoint);

    bool TryGetMainSpeaker(out AgentDescriptor? speaker);

    bool TryGetActorDescriptor(DialogueContext.ActorType actorType, [NotNullWhen(true)] out AgentDescriptor? descriptor) =>
        StoryManager.DialogueContext.TryGetActor(actorType, out descriptor);

    bool TryGetLandmark([NotNullWhen(true)] out LandmarkSpawner? landmark) => (landmark = null) is not null;
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum DialogueResponseType { None = 0, EndOfDialogue = 1, Yes = 2, No = 3 }

/// <summary>Somebody or something that starts a dialogue, and hears how the player answers.</summary>
public interface IDialogueInteractable
{
    DialogueTreeProperties? DialogueProperties { get; }

    bool TryGetMainSpeaker([NotNullWhen(true)] out AgentDescriptor? speaker);

    void OnDialogueResponse(DialogueResponseType response);
}

/// <summary>A dialogue that content asks for at some moment.</summary>
public sealed class DialogueTrigger
{
    [Authored] public DialogueTreeProperties? DialogueProperties;
}

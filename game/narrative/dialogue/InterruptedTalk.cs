namespace WrackleGame;

/// <summary>A talk that was waiting or going on when the town was saved. After the load it begins anew.</summary>
[Serializable]
public sealed class InterruptedTalk
{
    readonly ushort _speakerId;

    InterruptedTalk(AgentDescriptor? speaker) => _speakerId = speaker?.UniqueID ?? 0;

    /// <summary>None when it hasn't asked for a talk, or has been heard out.</summary>
    public static InterruptedTalk? Of(IDialogueInteractable? asker)
    {
        if (asker is null || DialoguePanel.Instance is not { } box) return null;
        if (!box.IsInteractableActiveOrQueued(asker) && WorldMapManager.WorldMap?.WillSay(asker) is not true) return null;
        asker.TryGetMainSpeaker(out var speaker);
        return new(speaker);
    }

    public AgentDescriptor? Speaker => ActorDescriptor.TryGet<AgentDescriptor>(out var speaker, _speakerId) ? speaker : null;
}

namespace WrackleGame;

/// <summary>A talk that was waiting or going on when the town was saved. After the load it goes on at the same line.</summary>
[Serializable]
public sealed class InterruptedTalk
{
    readonly string? _line;
    readonly ushort _speakerId;

    InterruptedTalk(Dialogue? begun, AgentDescriptor? speaker) =>
        (_line, _speakerId) = (begun?.CurrentNode?.Properties.Name, speaker?.UniqueID ?? 0);

    /// <summary>None when it hasn't asked for a talk, or has been heard out.</summary>
    public static InterruptedTalk? Of(IDialogueInteractable? asker)
    {
        if (asker is null || DialoguePanel.Instance is not { } box) return null;
        if (!box.IsInteractableActiveOrQueued(asker) && WorldMapManager.WorldMap?.WillSay(asker) is not true) return null;
        asker.TryGetMainSpeaker(out var speaker);
        return new(box.CurrentDialogue is { } talk && talk.Interactable == asker ? talk : null, speaker);
    }

    public AgentDescriptor? Speaker => ActorDescriptor.TryGet<AgentDescriptor>(out var speaker, _speakerId) ? speaker : null;

    /// <summary>None for the talk's beginning.</summary>
    public DialogueNodeProperties? LineOf(DialogueTreeProperties? tree)
    {
        var hasScenery = tree?.Nodes.Any(node => node.StartDialogueEvents.Any(each => each.IsScenery)) == true;
        return hasScenery ? null : tree?.Nodes.FirstOrDefault(node => node.Name == _line);
    }
}

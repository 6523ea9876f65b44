namespace WrackleGame;

/// <summary>A passage of a talk, written "talk passage"; the talk alone means its first passage.</summary>
public struct DialogueBranchReference(DialogueTreeProperties? dialogue, string? passage = null) : IChecked
{
    /// <summary>None where the owner supplies the talk.</summary>
    [Authored] public DialogueTreeProperties? Dialogue = dialogue;
    [Authored] string? _passage = passage;

    public readonly DialogueBranchType Branch =>
        (_passage ?? Dialogue?.EntryBranches.FirstOrDefault()?.Name) is { } name
            ? DialogueBranch.TypeNamed(name)
            : DialogueBranchType.None;

    public readonly IEnumerable<string> FindFaults()
    {
        if (Dialogue is null || ValidateReference()) yield break;
        yield return $"the talk '{Dialogue}' has no passage '{_passage}'; "
            + $"it has {string.Join(", ", Dialogue.EntryBranches.Select(branch => branch.Name))}";
    }

    /// <summary>True whenever a passage is meant, also one that the talk lacks.</summary>
    public readonly bool TryGetReference(out DialogueNodeProperties? reference, DialogueTreeProperties? tree = null)
    {
        tree ??= Dialogue;
        var isMeant = Branch != DialogueBranchType.None;
        reference = isMeant ? tree?.ReturnBranch(_passage ?? Dialogue!.EntryBranches[0].Name)?.EntryNode : null;
        return isMeant;
    }

    public readonly bool ValidateReference(DialogueTreeProperties? tree = null) =>
        TryGetReference(out var node, tree) && node is not null;
}

/*
 * Turns an authored script into the passages and nodes of a talk, and looks them up by name, saved
 * number, type or entry node. All lookups go through Script, which builds the whole talk at its
 * first use and keeps it. Playing is left to others: StartDialogue only sends out a request.
 */
namespace WrackleGame;

/// <summary>A talk, with all its passages. It is written as a script, of which its nodes are made when first needed.</summary>
public sealed class DialogueTreeProperties : PersistentProperties, ICrossChecked
{
    [Authored] DialogueContext.ActorType _speaker = DialogueContext.ActorType.FirstMate;
    [Authored] Dictionary<string, DialoguePanelOptions> _cast = [];
    [Authored] Staging _staging;
    [Authored] Dictionary<string, ScriptPassage> _script = [];

    public override Types Type => Types.DialogueProperties;

    /// <summary>The role of the main speaker, where whoever asks for the talk names none.</summary>
    public DialogueContext.ActorType Speaker => _speaker;

    /// <summary>
    /// A passage without lines is missing here and shows up only as a fault.
    /// </summary>
    public IReadOnlyList<DialogueBranch> EntryBranches => Script.Branches;

    public IReadOnlyList<DialogueNodeProperties> Nodes => Script.Nodes;

    /// <summary>Where the talk may begin when no passage is asked for.</summary>
    public IReadOnlyList<DialogueNodeProperties> Branches =>
        EntryBranches.FirstOrDefault(branch => branch.IsDefaultBranch) is { } only
            ? [only.EntryNode]
            : [.. EntryBranches.Where(branch => !branch.HasTriggerConditions).Select(branch => branch.EntryNode)];

    /// <summary>
    /// Built once, because lookups by entry node compare references: a second build would make
    /// other nodes, and those handed out before would no longer be found.
    /// </summary>
    DialogueScript Script => field ??= new(Name, _cast, _staging, _script);

    /// <summary>
    /// Adds to the script's own faults a check against each quest that uses this talk: a cast role
    /// other than None, FirstMate and QuestGiver needs an ActorVariable of that type in the quest.
    /// </summary>
    public IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets) => Script.Faults.Concat(
        from quest in assets.OfType<QuestProperties>()
        where quest.DialogueProperties == this
        from part in _cast
        let role = part.Value.SpeakerOverride
        where role is not (DialogueContext.ActorType.None or DialogueContext.ActorType.FirstMate
            or DialogueContext.ActorType.QuestGiver)
        where !quest.Variables.OfType<ActorVariable>().Any(actor => actor.ActorType == role)
        select $"'{part.Key}' speaks as {role}, a role that nobody has in the quest '{quest}': give that an ActorVariable");

    /// <summary>
    /// Reference is refused because every passage with a free name has that type, so it singles out
    /// none.
    /// </summary>
    public DialogueNodeProperties? ReturnBranchEntryNode(DialogueBranchType type) =>
        type is DialogueBranchType.None or DialogueBranchType.Reference
            ? null
            : EntryBranches.FirstOrDefault(branch => branch.Type == type)?.EntryNode;

    /// <summary>
    /// An id of 0 finds nothing, since the ids of branches start at 1.
    /// </summary>
    public DialogueBranch? ReturnBranch(ushort id) => EntryBranches.FirstOrDefault(branch => branch.UniqueID == id);

    public DialogueBranch? ReturnBranch(string name) => EntryBranches.FirstOrDefault(branch => branch.Name == name);

    public DialogueBranch? ReturnBranch(DialogueNodeProperties? entryNode) =>
        EntryBranches.FirstOrDefault(branch => branch.EntryNode == entryNode);

    public bool HasDialogueBranchType(DialogueBranchType type) => EntryBranches.Any(branch => branch.Type == type);

    public void StartDialogue(DialogueNodeProperties? specificBranchEntryNode = null, float delay = 0, bool isRepeat = false,
        bool isRadioMessage = false) =>
        DialogueGameEvent.DispatchDialogueStartRequest(this, specificBranchEntryNode, delay, isRepeat, isRadioMessage);
}

namespace WrackleGame;

/// <summary>Makes the nodes of a talk from its script, and finds what is wrong with it.</summary>
sealed class DialogueScript
{
    /// <summary>The name under which a cast changes who speaks the lines without a name.</summary>
    const string UsualSpeaker = "usual";

    sealed class Not(IDialogueCondition condition) : IDialogueCondition
    {
        public bool IsMet() => !condition.IsMet();
    }

    /// <summary>A place from which the script goes on: it is told the nodes that may come next.</summary>
    sealed class Exit
    {
        public readonly List<DialogueNodeProperties> Next = [];
    }

    readonly string _talk;
    readonly Dictionary<string, DialoguePanelOptions> _cast;
    readonly Staging _staging;
    string _passage = "";
    int _number;
    DialoguePanelOptions _lastOptions = new();

    public DialogueScript(string talk, Dictionary<string, DialoguePanelOptions> cast, Staging staging,
        Dictionary<string, ScriptPassage> passages)
    {
        (_talk, _cast, _staging) = (talk, cast, staging);
        foreach (var (name, passage) in passages)
        {
            (_passage, _number) = (name, 0);
            _lastOptions = OptionsOf("", new());
            if (passage.Lines.Count == 0) Faults.Add($"the passage '{name}' has no lines");
            else Branches.Add(new(name, Begin(passage.Lines, []), passage.IsDefault, passage.When));
        }
        if (Branches.DistinctBy(branch => branch.UniqueID).Count() < Branches.Count)
            Faults.Add("saves can't tell two of the passages apart: rename one");
    }

    public List<DialogueBranch> Branches { get; } = [];
    public List<DialogueNodeProperties> Nodes { get; } = [];
    public List<string> Faults { get; } = [];

    /// <summary>The single node with which these lines begin. Where they run out is added to the exits.</summary>
    DialogueNodeProperties Begin(List<ScriptLine> lines, List<Exit> exits)
    {
        // A way in is taken without a question, so a line that may be left out can't be the first.
        if (lines is [] or [{ IsConditional: true }, ..]) lines = [new(), .. lines];
        var start = new Exit();
        List<Exit> open = [start];
        foreach (var line in lines)
        {
            if (open.Count == 0) Faults.Add($"line {_number + 1} of '{_passage}' can't be reached: the talk has ended before");
            List<Exit> after = [];
            var node = Make(line, after);
            // Of several next nodes the last that fits is played, so later lines go before those that they stand in for.
            foreach (var exit in open) exit.Next.Insert(0, node);
            if (!line.IsConditional) open.Clear();
            if (!line.End) open.AddRange(after);
        }
        exits.AddRange(open);
        return start.Next[0];
    }

    DialogueNodeProperties Make(ScriptLine line, List<Exit> exits)
    {
        var name = $"{_talk}_{_passage}_{++_number}";
        var kinds = line.Said.Count + new object?[] { line.Choose, line.Panel, line.PopUp }.Count(kind => kind is not null);
        if (kinds > 1) Faults.Add($"line {_number} of '{_passage}' is two things at once, or has a misspelt word");
        if (line.Hide && line.Wait is not { HasConditions: true })
            Faults.Add($"line {_number} of '{_passage}' hides the talk and waits for nothing: what follows can't be reached");

        // A line without words leaves the last speaker in the box.
        var options = _lastOptions = line.Said.Count > 0 ? OptionsOf(line.Said.Keys.First(), line) : _lastOptions;
        var node = MakeKind(line, name, exits);
        (node.Name, node.Guid, node.DialoguePanelOptions) = (name, line.Id, options);
        (node.StartDialogueResponse, node.EndDialogueResponse) = (line.Answer, line.ThenAnswer);
        (node.StartDialogueEvents, node.EndDialogueEvents) = (line.Do, line.Then);
        node.Conditions = [.. line.If, .. line.Unless.Select(condition => new Not(condition))];
        node.ProgressDialogueConditions = line.Wait ?? new();
        Nodes.Add(node);
        if (line.Choose is not null) return node;
        exits.Add(new());
        node.Branches = exits[^1].Next;
        return node;
    }

    DialogueNodeProperties MakeKind(ScriptLine line, string name, List<Exit> exits)
    {
        if (line.Said.Count > 0)
            return new DialogueNodeSentenceProperties(
                Words(name, line.Said.Values.First())!, Words(name + "_Gamepad", line.Gamepad),
                Words(name + "_Touch", line.Touch));
        if (line.Choose is { } answers)
            return new DialogueNodePlayerChoicesProperties([.. answers.Select((answer, index) =>
                new DialogueNodePlayerChoicesProperties.PlayerChoice(
                    Words($"{name}_Answer{index + 1}", answer.Key)!, Begin(answer.Value, exits)))]);
        return (DialogueNodeProperties?)line.Panel ?? (DialogueNodeProperties?)line.PopUp
            ?? new DialogueNodeEmptyProperties { HideDialoguePanel = line.Hide, ProgressDialogue = line.Wait is null };
    }

    static Wording? Words(string name, string? text) => text is null ? null : new("Talk_" + name, text);

    DialoguePanelOptions OptionsOf(string speaker, ScriptLine line)
    {
        if (!_cast.TryGetValue(speaker.Length > 0 ? speaker : UsualSpeaker, out var part))
        {
            if (speaker is not ("" or "Mate"))
                Faults.Add($"line {_number} of '{_passage}' is for '{speaker}', a role that nobody in the cast has");
            part = new() { SpeakerOverride = DialogueContext.ActorType.FirstMate };
        }
        return part with
        {
            SpeakerPortraitActivity = line.Mood,
            PauseGame = _staging == Staging.Scene,
            BlockGameInputs = _staging == Staging.Scene,
            BlockUILayersInputs = line.Lock,
            // A lesson holds nobody back who would rather sail for food: what it asks for may be done elsewhere, or later.
            BlockTownMovement = _staging != Staging.Lesson,
            HideUILayers = _staging == Staging.Scene ? UIElementsLayer.PlayLayers : 0,
        };
    }
}

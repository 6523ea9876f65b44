/*
 * Lets several child objectives act as one. Setup, activation and teardown are passed on to the
 * children, while the subclass decides in IsCompleted how their states combine. When a child
 * reports progress, the listener here completes the whole if IsCompleted now holds, and that in
 * turn stops the children through Uninitialize.
 */
namespace WrackleGame;

/// <summary>Several objectives on one line. The children are not saved: after a load they start afresh.</summary>
public abstract class CompositeObjective : QuestObjectiveBase
{
    [Authored] List<IQuestObjective> _objectives = [];

    public IReadOnlyList<IQuestObjective> Objectives => _objectives;

    public override object? Way => _objectives.Select(child => child.Way).FirstOrDefault(way => way is not null);

    /// <summary>
    /// One open child that doesn't need the player makes this false: with one done, one waiting for
    /// the player and one under way, the answer is no.
    /// </summary>
    public override bool NeedsPlayer =>
        !IsCompleted() && _objectives.TrueForAll(child => child.IsCompleted() || child.NeedsPlayer);

    public override void SetOwningQuest(Quest? quest)
    {
        base.SetOwningQuest(quest);
        foreach (var child in _objectives) child.SetOwningQuest(quest);
    }

    public override IEnumerable<ResearchUnlockable> ReturnWanted() => _objectives.SelectMany(child => child.ReturnWanted());

    public override void Initialize()
    {
        // The children go first, since the subclasses' IsCompleted asks them; whatever is done by
        // now is caught by the check below, without an event.
        foreach (var child in _objectives) child.Initialize();
        if (!InitializeIsCompleted()) Listen(GameEventType.QuestObjectiveUpdated, OnObjectiveUpdated);
    }

    public override void Uninitialize()
    {
        base.Uninitialize();
        foreach (var child in _objectives) child.Uninitialize();
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        foreach (var child in _objectives) child.SetActive(active);
    }

    public override void InitializeDialogueTriggers()
    {
        base.InitializeDialogueTriggers();
        foreach (var child in _objectives) child.InitializeDialogueTriggers();
    }

    public override void UninitializeDialogueTriggers()
    {
        base.UninitializeDialogueTriggers();
        foreach (var child in _objectives) child.UninitializeDialogueTriggers();
    }

    protected static string Join(string word, IEnumerable<IQuestObjective> children) => string.Join(word, children.Select(child =>
    {
        var text = child is CompositeObjective ? $"({child})" : $"{child}";
        return child.IsCompleted() ? $"<color=good>{text}</color>" : text;
    }));

    void OnObjectiveUpdated(GameEvent? gameEvent)
    {
        // Only direct children count; a nested composite reports itself once it is done.
        if (gameEvent is QuestEvent { Objective: { } child } && _objectives.Contains(child) && IsCompleted())
            SetCompleted(true, true);
    }
}

/*
 * Holds the authored data of one quest and hands it out through getters. Two methods go beyond
 * that: AreVariableConditionsMet puts the quest to its variables, and FindFaults checks the
 * authored content, passing on what the objectives report before it adds its own findings.
 */
namespace WrackleGame;

public enum QuestType { Quest = 1, DistressSignal = 2, Main = 3, Tutorial = 100 }

/// <summary>A task of the story, as it is authored. A running one is a <see cref="Quest"/>.</summary>
public sealed class QuestProperties : PersistentProperties, IChecked
{
    [Authored] QuestType _type = QuestType.Quest;
    [Authored] DialogueTreeProperties? _dialogueTree;
    [Authored] TermRef _questTitle, _questDescription;
    [Authored] Sprite? _indexIcon, _pageIcon;
    [Authored] bool _showQuestCompletePanel = true;
    /// <summary>Seconds in which the player watches what he has done before anybody talks about it.</summary>
    [Authored] float _closingTalkDelay;
    [Authored] QuestVariableBase[] _variables = [];
    [Authored] QuestObjectives _objectives = new();

    /// <summary>In the log, but never in the objectives display.</summary>
    [Authored] bool _isHidden;
    [Authored] bool _isRestartable;

    public override Types Type => Types.QuestProperties;

    public QuestType QuestType => _type;
    public DialogueTreeProperties? DialogueProperties => _dialogueTree;
    public TermRef QuestTitle => _questTitle;
    public TermRef QuestDescription => _questDescription;
    public Sprite? IndexIcon => _indexIcon;
    /// <summary>
    /// Without a page icon the index icon serves for both, so this is null only when neither is
    /// authored.
    /// </summary>
    public Sprite? PageIcon => _pageIcon ?? _indexIcon;
    public bool ShowQuestCompletePanel => _showQuestCompletePanel;
    public float ClosingTalkDelay => _closingTalkDelay;
    public IReadOnlyList<QuestVariableBase> Variables => _variables;
    public QuestObjectives Objectives => _objectives;
    public bool IsHidden => _isHidden;
    public bool IsRestartable => _isRestartable;

    /// <summary>
    /// True when there are no variables. It stops at the first one whose conditions aren't met, so
    /// later ones may not be asked.
    /// </summary>
    public bool AreVariableConditionsMet() => _variables.All(variable => variable.ConditionsAreMet(this));

    /// <summary>
    /// Runs lazily: nothing is checked until the result is enumerated.
    /// </summary>
    public IEnumerable<string> FindFaults()
    {
        foreach (var fault in _objectives.FindFaults()) yield return fault;
        if (_type == QuestType.Tutorial && _objectives.ObjectiveGroups.Count > 1)
            yield return "a lesson never shows a second group of objectives";
        // One message for each repeated id, however often it occurs: ids 4, 4, 4 and 7 give a
        // single message, for 4.
        foreach (var namesakes in _variables.GroupBy(variable => variable.Id).Where(group => group.Count() > 1))
            yield return $"several variables have the id {namesakes.Key}";
    }
}

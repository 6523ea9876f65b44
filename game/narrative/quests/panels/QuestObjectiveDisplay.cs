namespace WrackleGame;

/// <summary>One objective with its tick, in the objectives display or on a page of the log.</summary>
public sealed class QuestObjectiveDisplay : Component
{
    [Authored] Label _objectiveText = null!;
    [Authored] SceneObject _check = null!;
    [Authored] TextStyle _openStyle = null!, _completedStyle = null!;

    /// <summary>Stands behind the text of an optional objective.</summary>
    [Authored] TermRef _optionalRemark;
    [Authored] QuestTimerHandler? _questTimerHandler;

    IQuestObjective? _objective;

    public static void Fill(ChildBehaviourCache<QuestObjectiveDisplay> lines, Quest? quest)
    {
        List<IQuestObjective> visible = [];
        quest?.PopulateVisibleObjectives(visible);
        lines.Reset();
        foreach (var objective in visible) lines.Get(true).InitializeDisplay(objective);
        lines.Trim();
    }

    public void InitializeDisplay(IQuestObjective objective)
    {
        _objective = objective;
        UpdateDisplay();
    }

    public void UpdateDisplay()
    {
        if (_objective is null) return;
        var isCompleted = _objective.IsCompleted();
        _objectiveText.Text = _objective.IsOptional ? $"{_objective} {_optionalRemark}" : $"{_objective}";
        _objectiveText.Style = isCompleted ? _completedStyle : _openStyle;
        _check.SetActive(isCompleted);
        _questTimerHandler.OrNull()?.Show(isCompleted ? 0 : _objective.DaysLeft);
    }
}

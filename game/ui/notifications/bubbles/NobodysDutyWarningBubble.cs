namespace WrackleGame;

/// <summary>Counts the duties that no drifter has while there is work for them. A click opens the duties.</summary>
public sealed class NobodysDutyWarningBubble : WarningBubble, ITextVariables
{
    AssignmentType _missed;

    // Drifters begin something, if only a meal, all day long.
    protected override GameEventType[] Events =>
        [GameEventType.AgentAssignmentUpdated, GameEventType.AgentStartAssignment, GameEventType.LoadingCompleted];

    public string ReplaceVariables(string text)
    {
        var missed = ProjectSettings.Instance.AssignmentSettings.Where(duty => _missed.HasFlag(duty.Type));
        return text.Replace("%DUTIES%", string.Join(", ", missed.Select(duty => duty.Name.Text)), StringComparison.Ordinal);
    }

    protected override void Check(GameEvent? gameEvent)
    {
        var missed = ReturnMissedDuties();
        if (missed == _missed) return;
        _missed = missed;
        foreach (var duty in ProjectSettings.Instance.AssignmentSettings)
        {
            var target = new DutyObjectOfInterest(duty);
            if (missed.HasFlag(duty.Type)) AddObjectOfInterest(target);
            else RemoveObjectOfInterest(target);
        }
    }

    static AssignmentType ReturnMissedDuties()
    {
        var missed = AssignmentType.None;
        if (Community.PlayerCommunity is not { } town) return missed;
        // Asked again, for the player may have just given the duty to somebody.
        foreach (var project in town.Projects)
            if (project.IsNobodysDuty && !project.HasTakers()) missed |= project.Properties.AssignmentType;
        return missed;
    }
}

namespace WrackleGame;

/// <summary>Counts the duties that no drifter has while there is work for them. A click opens the duties.</summary>
public sealed class NobodysDutyWarningBubble : WarningBubble, ITextVariables
{
    // Drifters begin something, if only a meal, all day long.
    protected override GameEventType[] Events =>
        [GameEventType.AgentAssignmentUpdated, GameEventType.AgentStartAssignment, GameEventType.LoadingCompleted];

    static IEnumerable<AssignmentSetting> MissedDuties => ProjectSettings.Instance.AssignmentSettings.Where(IsMissed);

    public string ReplaceVariables(string text) =>
        text.Replace("%DUTIES%", string.Join(", ", MissedDuties.Select(duty => duty.Name.Text)), StringComparison.Ordinal);

    protected override void Check(GameEvent? gameEvent)
    {
        foreach (var duty in ProjectSettings.Instance.AssignmentSettings)
        {
            var target = new DutyObjectOfInterest(duty);
            if (IsMissed(duty)) AddObjectOfInterest(target);
            else RemoveObjectOfInterest(target);
        }
    }

    static bool IsMissed(AssignmentSetting duty) => Community.PlayerCommunity?.Projects
        .Exists(project => project.IsNobodysDuty && project.Properties.AssignmentType == duty.Type) == true;
}

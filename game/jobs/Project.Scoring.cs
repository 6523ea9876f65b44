namespace WrackleGame;

/// <summary>
/// How much a drifter wants a project. Asked for every project and waiting drifter in each frame: no garbage here.
/// </summary>
public sealed partial class Project
{
    const int NobodysDuty = -1073741824;
    const int HighestPlayerPriority = 49;

    int _priority;

    /// <summary>The duties whose drifters may do this work.</summary>
    public AssignmentType AssignmentTypes { get; private set; }

    /// <summary>Of the drifter that was scored last; negative when it is none of its duties.</summary>
    public int AgentPriorityScore { get; private set; }

    int OwnPriority => _priority + Properties.Priority;

    public bool IsIdleProject => ReturnContainsAssignmentType(AssignmentType.Idle);

    /// <summary>Emptying a building is also the duty of those who work there.</summary>
    AssignmentType TypesToMatch => _isGlobalHaulingProject
        ? AssignmentTypes | Community.PlayerCommunity!.Inventory.ReturnResourceProvidersAssignmentTypes()
        : AssignmentTypes;

    public void SetPriority(int priority) =>
        _priority = Math.Clamp(priority, -HighestPlayerPriority, HighestPlayerPriority) * _projectSettings.ProjectPriorityWeight;

    public void AddAssignmentType(AssignmentType type) => AssignmentTypes |= type;

    public bool ReturnMatchesAssignmentType(AssignmentType type) => AssignmentTypes == type;

    public bool ReturnContainsAssignmentType(AssignmentType type) => (AssignmentTypes & type) == type;

    public void SetAgentPriority(Agent agent) => AgentPriorityScore = ReturnAgentPriority(agent);

    public int ReturnAgentPriority(Agent agent)
    {
        var score = NobodysDuty;
        var ownPriority = OwnPriority;
        foreach (var duty in agent.Assignments) score = Math.Max(score, duty.ReturnPriority(this, ownPriority));
        var weight = _projectSettings.ProjectPrimaryAssignmentWeight;
        foreach (var task in Properties.TaskQueue)
            if (task.TryReturnAgentPriority(out var offer, this, agent, weight) && offer > score) score = offer + _priority;
        return score;
    }

    public AssignmentPriority ReturnAssignmentPriority(Agent agent) => ReturnHighestPriority(agent, TypesToMatch);

    /// <summary>The rank of the drifter's best duty for this work.</summary>
    public int ReturnPriority(Agent agent)
    {
        var types = TypesToMatch;
        var best = 0;
        foreach (var duty in agent.Assignments)
            if ((duty.Type & types) != 0) best = Math.Max(best, duty.ReturnPriority());
        return best;
    }

    /// <summary>Where the drifter would have to go first; of two that are equally keen, the nearer gets the work.</summary>
    public Vector3 ReturnStartPosition(Agent agent)
    {
        Item? first = null;
        if (_isGlobalHaulingProject)
            first = agent.Community!.Inventory.ReturnAvailableResourceProviderItem(AssignmentType.Hauling);
        else if (ReturnContainsAssignmentType(AssignmentType.Hauling) && GeneralItems.Count > 0) first = GeneralItems[0];
        return ((first?.Owner).OrNull() ?? Target.OrNull() ?? agent.SceneObject).Transform.Position;
    }

    internal static AssignmentPriority ReturnHighestPriority(Agent agent, AssignmentType types)
    {
        var best = AssignmentPriority.None;
        foreach (var duty in agent.Assignments)
            if ((duty.Type & types) != 0 && duty.Priority > best) best = duty.Priority;
        return best;
    }
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public enum AssignmentPriority { None = 0, Lowest = 1, Default = 2, Highest = 3 }

/// <summary>
/// One duty of a drifter, which scores projects for it. The priority that the player gave the duty counts most, then the
/// project's own priority, then the duty's place in the list.
/// </summary>
public sealed class Assignment : IComparable<Assignment>
{
    readonly Agent _agent;
    int _orderWeightPrimary;
    int _additionalPriorityWeight;

    public Assignment(AssignmentSetting settings, AssignmentPriority priority, int orderWeight, Agent agent, bool enabled)
    {
        Settings = settings;
        Type = settings.Type;
        Enabled = enabled;
        OrderWeight = orderWeight;
        _agent = agent;
        SetPriority(enabled ? priority : AssignmentPriority.None);
    }

    public AssignmentSetting Settings { get; }
    public AssignmentType Type { get; }
    public bool Enabled { get; private set; }
    public AssignmentPriority Priority { get; private set; }

    /// <summary>The duty's place in the list, counted from the end.</summary>
    public int OrderWeight { get; }
    public int OrderWeightSeconday { get; private set; }
    public int PriorityWeight { get; private set; }

    /// <summary>How much the drifter cares to empty the buildings of this duty.</summary>
    public int ResourceProviderWeight { get; private set; }

    /// <summary>Takes effect with the next <see cref="SetPriority"/>.</summary>
    public void SetEnabled(bool enabled) => Enabled = enabled;

    // The weights are worked out here, since every waiting drifter scores every project in every frame.
    public void SetPriority(AssignmentPriority priority)
    {
        Priority = priority;
        if (priority == AssignmentPriority.None || !Enabled)
        {
            (PriorityWeight, _additionalPriorityWeight, ResourceProviderWeight) = (int.MinValue, 0, 0);
            return;
        }
        var weights = ProjectSettings.Instance;
        PriorityWeight = (int)priority * weights.AssingmentPriortyWeight;
        _orderWeightPrimary = OrderWeight * weights.ProjectPrimaryAssignmentWeight;
        OrderWeightSeconday = OrderWeight * weights.ProjectSecondaryAssignmentWeight;
        _additionalPriorityWeight = Settings.AssingmentPriorityOnly ? 0 : 1;
        ResourceProviderWeight = PriorityWeight + _orderWeightPrimary;
    }

    public bool UpdatePriority(AssignmentPriority priority)
    {
        if (priority == Priority) return false;
        SetPriority(priority);
        AgentEvent.Dispatch(_agent, this);
        return true;
    }

    /// <summary>The duty's rank among those of its drifter: by priority, then by liking, then by skill.</summary>
    public int ReturnPriority() => Priority == AssignmentPriority.None
        ? 0
        : (int)Priority * 1000
            + _agent.Attributes.ReturnAssignmentAffinityAmount(this) * 100
            + _agent.Attributes.ReturnAssignmentAttributePoints(this);

    public int ReturnPriority(Project project, int projectPriority)
    {
        var isPrimary = project.Properties.AssignmentType == Type;
        if (!isPrimary && !project.ReturnContainsAssignmentType(Type)) return int.MinValue;
        var place = isPrimary ? _orderWeightPrimary : OrderWeightSeconday;
        return PriorityWeight + _additionalPriorityWeight * (projectPriority + place);
    }

    public int CompareTo(Assignment? other) => other is null ? -1 : other.ReturnPriority() - ReturnPriority();

    public bool TryReturnSettings([NotNullWhen(true)] out AssignmentSetting? setting) =>
        (setting = GameSettings.Installed?.ProjectSettings.ReturnAssignmentSetting(Type)) is not null;
}

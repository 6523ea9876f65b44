/*
 * Shows and edits a single priority, which lives either in a drifter or, without one, in the
 * templates of the agent manager. Refresh reads the value from there, and Apply writes it back to
 * the same place. The colour and affinity are redrawn on each refresh and whenever the drifter's
 * attributes change.
 */
namespace WrackleGame;

/// <summary>
/// How gladly one drifter, or every newcomer, takes one duty. The greener the box, the better the drifter is at it.
/// </summary>
public sealed class AssignmentBox : AssignmentPriorityBoxBase
{
    [Authored] Image _background = null!;
    [Authored] ColorGradient _attributeModifierColor = null!;

    Agent? _agent;

    public AssignmentType Type { get; private set; }

    /// <param name="agent">None for the newcomers' row.</param>
    public void Initialize(Agent? agent, AssignmentType type)
    {
        // The listener moves only when the drifter changes, so a box can be given another duty of
        // the same drifter without subscribing again.
        if (agent != _agent)
        {
            _agent.OrNull()?.Attributes.AttributesUpdatedEvent.Remove(UpdateAttributeInfo);
            agent.OrNull()?.Attributes.AttributesUpdatedEvent.Add(UpdateAttributeInfo);
        }
        (_agent, Type) = (agent, type);
        Refresh();
    }

    public void Refresh()
    {
        // The newcomers' row has no drifter to refuse a duty, so its boxes can always be changed.
        Interactable = _agent.OrNull()?.ReturnAcceptsAssignmentType(Type) ?? true;
        ShowPriority(_agent.OrNull()?.GetPriority(Type) ?? GameManager.AgentManager!.AssignmentPriorityTemplates[Type]);
        UpdateAttributeInfo();
    }

    protected override void Apply()
    {
        if (_agent.Exists()) _agent.TryUpdateAssignmentPriority(Type, Priority);
        else GameManager.AgentManager!.AssignmentPriorityTemplates[Type] = Priority;
    }

    protected override void Describe()
    {
        if (_agent.Exists()) AgentEvent.Dispatch(_agent, Type);
        else new AgentDutyInfoEvent(Type).Dispatch();
    }

    void UpdateAttributeInfo()
    {
        // These stay at zero for newcomers and for a drifter without this duty, which gives the
        // gradient's lowest colour.
        var (skill, affinity) = (0f, 0);
        if (_agent.Exists() && _agent.TryReturnAssignment(out var duty, Type))
        {
            var sheet = _agent.Attributes;
            // The cast comes before the division to keep the fraction: 3 points of 10 give 0.3,
            // where whole numbers would give 0.
            skill = (float)sheet.ReturnTotalAttributePoints(sheet.ReturnAssignmentAttribute(duty)) / sheet.MaximumAttributeLevel;
            affinity = sheet.ReturnAssignmentAffinityAmount(duty);
        }
        _background.Color = _attributeModifierColor.Evaluate(skill.Clamp01());
        ShowAffinity(affinity);
    }
}

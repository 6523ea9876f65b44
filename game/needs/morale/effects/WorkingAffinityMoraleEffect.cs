/*
 * Gives morale for work that suits the drifter. When its assignment or attributes change, the
 * duties of the current project are matched against a fixed table, and the points are summed and
 * kept in _points, which both IsActive and ReturnModifier read.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>The joy of work that a drifter likes, by its expertise in it.</summary>
public sealed class WorkingAffinityMoraleEffect : MoraleEffect
{
    /// <summary>
    /// Several duties may share an attribute; a project that has both of them counts that attribute
    /// twice.
    /// </summary>
    static readonly (AssignmentType Duty, AttributeType Attribute)[] LikeableWork =
    [
        (AssignmentType.Constructing, AttributeType.Construction),
        (AssignmentType.BuoySalvaging, AttributeType.Salvaging),
        (AssignmentType.LandmarkInteraction, AttributeType.Salvaging),
        (AssignmentType.LiquidHandling, AttributeType.Liquids),
        (AssignmentType.Fishing, AttributeType.Fishing),
        (AssignmentType.Hauling, AttributeType.Athletics),
        (AssignmentType.EelectricityManagement, AttributeType.Athletics),
        (AssignmentType.Crafting, AttributeType.Recycling),
        (AssignmentType.Cooking, AttributeType.Cooking),
        (AssignmentType.Researching, AttributeType.Research),
        (AssignmentType.Medicine, AttributeType.Medicine),
    ];

    [Authored] MoraleEffectModifierThreshold[] _modifierThresholds = [];

    int _points;

    public override bool IsActive() => _points > 0;

    public override int ReturnModifier() => _points;

    /// <summary>What a beginner gets.</summary>
    public int ReturnTooltipModifier(int affinityAmount) =>
        _modifierThresholds.Length == 0 ? 0 : affinityAmount * _modifierThresholds[0].Modifier;

    // Nothing is saved: a loaded drifter is given its job again.
    protected override void Subscribe()
    {
        Listen(_agent.OnAssignmentUpdatedEvent, _ => OnUpdateModifier());
        Listen(_agent.Attributes.AttributesUpdatedEvent, OnUpdateModifier);
    }

    void OnUpdateModifier()
    {
        // Must be read before _points changes, since IsActive depends on it. Deactivate then runs
        // only on the step from some points to none.
        var wasActive = IsActive();
        var duties = _agent.Assignment?.Project.AssignmentTypes ?? AssignmentType.None;
        // An affinity of 2 with a threshold modifier of 3 gives 6, and a second matching duty
        // worth 3 makes it 9. A sum below zero becomes 0, so this effect never lowers morale.
        _points = Math.Max(0, LikeableWork.Where(work => duties.HasFlag(work.Duty)).Sum(work => JoyOf(work.Attribute)));
        if (IsActive()) Activate();
        else if (wasActive) Deactivate();
    }

    /// <summary>
    /// Expertise only picks the threshold row; affinity multiplies that row's modifier, so an
    /// affinity of 0 gives nothing at any expertise.
    /// </summary>
    int JoyOf(AttributeType attribute) => _agent.Attributes.ReturnAffinityAmount(attribute)
        * MoraleEffectModifierThreshold.Find(_modifierThresholds, _agent.Attributes.ReturnAttributeExpertise(attribute)).Modifier;
}

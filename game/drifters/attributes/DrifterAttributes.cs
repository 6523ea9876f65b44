/*
 * Keeps one drifter's attributes and works out how they affect its work. A total is the bought
 * expertise plus the modifiers of all effects; GainOf turns it into a limited share, and the mood
 * multiplies the result into a speed factor. Questions about a duty go through the attributes that
 * list it, of which there may be several. SetExpertise, AddEffect and RemoveEffect raise
 * AttributesUpdatedEvent, so changes should go through them. Without an agent, backgrounds count 0
 * and the mood counts 1.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// A drifter's skills, with its level and the effects that bear on them. Every drifter has a copy of the authored sheet.
/// </summary>
public sealed partial class DrifterAttributes : Asset
{
    /// <summary>Content and saves store the numbers.</summary>
    public enum AttributeType
    {
        /// <summary>
        /// The numbers skip 3, so a value is not its position in AttributeTypes: Liquids is 4 but
        /// stands at index 3.
        /// </summary>
        None = 0,
        Construction = 1,
        Athletics = 2,
        Liquids = 4,
        Recycling = 5,
        Research = 6,
        Cooking = 7,
        Fishing = 8,
        Salvaging = 9,
        Farming = 10,
        Medicine = 11,
        Botany = 12,
        Engineering = 13,
        Architect = 14,
    }

    /// <summary>
    /// Read once, since Enum.GetValues builds a new array at each call. It sorts by number, which
    /// puts None first.
    /// </summary>
    static readonly AttributeType[] AttributeTypes = Enum.GetValues<AttributeType>();

    [Authored] Attribute[] _attributes = [];
    [Authored] RangedFloat _modifierLimits = new(-0.5f, 1);
    [Authored] ExpertiseProperties _expertiseProperties = null!;
    [Authored] WorkingAffinityMoraleEffect _workingAffinityMoraleEffect = null!;

    readonly List<DrifterAttributesEffect> _effects = [];
    Agent? _agent;

    /// <summary>Expertise or effects changed.</summary>
    public Signal AttributesUpdatedEvent { get; } = new();

    /// <summary>The backgrounds, and passing states such as hunger.</summary>
    public IReadOnlyList<DrifterAttributesEffect> Effects => _effects;

    /// <summary>
    /// One less than the array holds, because None is no skill.
    /// </summary>
    public static int AttributeTypeAmount => AttributeTypes.Length - 1;

    public int Construction => ReturnTotalAttributePoints(AttributeType.Construction);
    public int Athletics => ReturnTotalAttributePoints(AttributeType.Athletics);
    public int Liquids => ReturnTotalAttributePoints(AttributeType.Liquids);
    public int Recycling => ReturnTotalAttributePoints(AttributeType.Recycling);
    public int Research => ReturnTotalAttributePoints(AttributeType.Research);
    public int Cooking => ReturnTotalAttributePoints(AttributeType.Cooking);
    public int Fishing => ReturnTotalAttributePoints(AttributeType.Fishing);
    public int Salvaging => ReturnTotalAttributePoints(AttributeType.Salvaging);

    /// <summary>In ascending order, beginning with None.</summary>
    public static IReadOnlyList<AttributeType> ReturnAttributeTypes() => AttributeTypes;

    public void Initialize(Agent agent) => _agent = agent;

    public Attribute? ReturnAttribute(AttributeType type)
    {
        foreach (var attribute in _attributes)
            if (attribute.Type == type) return attribute;
        // None is a normal question, asked for instance by ReturnHighestAttribute, so it gives
        // null without an error. Another missing type is logged and gives null too, which callers
        // must handle.
        if (type != AttributeType.None) Log.Error($"Attribute of type {type} is not implemented.", this);
        return null;
    }

    public bool TryReturnAttribute(AttributeType type, [NotNullWhen(true)] out Attribute? attribute) =>
        (attribute = ReturnAttribute(type)) is not null;

    /// <summary>Of those that speed up the duty, the one with the lowest number.</summary>
    public bool TryReturnAttribute(AssignmentType assignmentType, [NotNullWhen(true)] out Attribute? attribute)
    {
        attribute = null;
        // A comparison with null is false, so the negation lets the first match in; after that
        // only a lower number replaces it. Fishing (8) gives way to Athletics (2), which then
        // stays when Cooking (7) comes up.
        foreach (var candidate in _attributes)
            if (candidate.ReturnAffectsAssignment(assignmentType) && !(attribute?.Type < candidate.Type)) attribute = candidate;
        return attribute is not null;
    }

    public AttributeType ReturnAssignmentAttribute(Assignment assignment) =>
        TryReturnAttribute(assignment.Type, out var attribute) ? attribute.Type : AttributeType.None;

    public bool ReturnAttributeAffectsAssignment(AttributeType type, AssignmentSetting assignment) =>
        ReturnAttribute(type)?.ReturnAffectsAssignment(assignment.Type) ?? false;

    /// <summary>Bought points and those of all effects.</summary>
    public int ReturnTotalAttributePoints(AttributeType type) => ReturnAttribute(type) is { } attribute ? TotalOf(attribute) : 0;

    /// <summary>
    /// Modifiers may be negative, so the sum can fall below 0 and pull the total under the bought
    /// points.
    /// </summary>
    public int ReturnAttributeEffectPoints(AttributeType type)
    {
        var points = 0;
        foreach (var effect in _effects) points += effect.ReturnModifier(type);
        return points;
    }

    /// <summary>Only the points that were bought.</summary>
    public int ReturnAttributeExpertise(AttributeType type) => ReturnAttribute(type)?.Expertise ?? 0;

    /// <summary>
    /// Read from the descriptor and not from the effects, which keeps passing states out. With 3
    /// points bought, 2 from backgrounds and -1 from hunger, ReturnExpertise gives 5 while
    /// ReturnTotalAttributePoints gives 4.
    /// </summary>
    public int ReturnBackgroundExpertise(AttributeType type) => _agent.OrNull()?.Descriptor is { } who
        ? (who.PastBackground?.ReturnModifier(type) ?? 0) + (who.PresentBackground?.ReturnModifier(type) ?? 0)
        : 0;

    /// <summary>The lasting points: bought ones and those of the backgrounds.</summary>
    public int ReturnExpertise(AttributeType type) =>
        ReturnAttribute(type) is { } attribute ? attribute.Expertise + ReturnBackgroundExpertise(type) : 0;

    /// <summary>
    /// Counts a single attribute, the one with the lowest number for the duty, and gives 0 for a
    /// duty that is switched off.
    /// </summary>
    public int ReturnExpertise(Assignment assignment) =>
        assignment.Enabled && TryReturnAttribute(assignment.Type, out var attribute) ? ReturnExpertise(attribute.Type) : 0;

    /// <summary>
    /// Adds up every attribute that bears on the duty, passing effects included, whether or not the
    /// duty is enabled. ReturnExpertise differs on all three counts.
    /// </summary>
    public int ReturnAssignmentAttributePoints(Assignment assignment)
    {
        var points = 0;
        foreach (var attribute in _attributes)
            if (attribute.ReturnAffectsAssignment(assignment.Type)) points += TotalOf(attribute);
        return points;
    }

    /// <summary>Drawn by lot among equals; None is one of them while nothing is above 0.</summary>
    public AttributeType ReturnHighestAttribute()
    {
        // A type that is not on the sheet counts 0. While None has no entry there, the maximum is
        // at least 0, so a drifter whose skills are all negative gets None.
        var most = AttributeTypes.Max(ReturnTotalAttributePoints);
        return Array.FindAll(AttributeTypes, type => ReturnTotalAttributePoints(type) == most).GetRandom();
    }

    /// <summary>The factor on the speed of work, the mood included.</summary>
    public float ReturnAttributeModifier(Attribute attribute)
    {
        // The override is the whole factor: neither points nor mood are applied to it.
        if (AgentDevTools.OverrideAthleticsModifier && attribute.Type == AttributeType.Athletics)
            return AgentDevTools.AthleticsModifier;
        // A drifter without an agent or morale works at the neutral factor of 1. Otherwise the
        // mood scales the finished factor: 4 points at 0.05 with a mood of 0.9 give 1.2 * 0.9 =
        // 1.08.
        var mood = _agent.OrNull()?.Morale.OrNull()?.SpeedMultiplier ?? 1;
        return (1 + GainOf(attribute, TotalOf(attribute))) * mood;
    }

    public float ReturnAttributeModifier(AttributeType type) =>
        ReturnAttribute(type) is { } attribute ? ReturnAttributeModifier(attribute) : 1;

    /// <summary>For tooltips: the share by which that many points speed the work up.</summary>
    public float ReturnAttributeModifier(AttributeType type, int count) =>
        ReturnAttribute(type) is { } attribute ? GainOf(attribute, count) : 0;

    public int ReturnAffinityAmount(AttributeType type)
    {
        var affinity = 0;
        foreach (var effect in _effects) affinity += effect.ReturnAffinity(type);
        return affinity;
    }

    public int ReturnAssignmentAffinityAmount(Assignment assignment)
    {
        var affinity = 0;
        foreach (var effect in _effects)
        {
            // Each modifier is matched by its own attribute, so an effect with affinities of 1 and
            // 2 for two attributes of the same duty adds 3.
            foreach (var modifier in effect.Modifiers)
                if (ReturnAttribute(modifier.Type)?.ReturnAffectsAssignment(assignment.Type) ?? false)
                    affinity += modifier.Affinity;
        }
        return affinity;
    }

    public int ReturnMoraleImpact(int affinity) => _workingAffinityMoraleEffect.ReturnTooltipModifier(affinity);

    public void AddExpertise(AttributeType attributeType, int amount) =>
        SetExpertise(attributeType, ReturnAttributeExpertise(attributeType) + amount);

    public void RemoveExpertise(AttributeType attributeType, int amount) => AddExpertise(attributeType, -amount);

    public void SetExpertise(AttributeType attributeType, int points)
    {
        // An unknown type changes nothing and raises nothing. The maximum level is not applied
        // here; TryLevelAttribute checks it before it spends a point.
        if (ReturnAttribute(attributeType) is not { } attribute) return;
        attribute.Expertise = points;
        AttributesUpdatedEvent.Raise();
    }

    public void AddEffect(DrifterAttributesEffect effect)
    {
        // An effect counts once however often it is added, and listeners hear only of a real
        // change.
        if (_effects.AddUnique(effect)) AttributesUpdatedEvent.Raise();
    }

    public void RemoveEffect(DrifterAttributesEffect effect)
    {
        // Removing an effect that is not there raises no signal.
        if (_effects.Remove(effect)) AttributesUpdatedEvent.Raise();
    }

    int TotalOf(Attribute attribute) => attribute.Expertise + ReturnAttributeEffectPoints(attribute.Type);

    /// <summary>
    /// The limits apply to the share, not to the points. With the default limits and a modifier of
    /// 0.05, 30 points would give 1.5 but count as 1, and -12 points would give -0.6 but count as
    /// -0.5, so the factor before mood stays between 0.5 and 2.
    /// </summary>
    float GainOf(Attribute attribute, int points) =>
        Math.Clamp(attribute.Modifier * points, _modifierLimits.Minimum, _modifierLimits.Maximum);
}

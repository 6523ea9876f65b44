/*
 * Holds authored data about a drifter and answers questions on it. Lookups by attribute go through
 * ModifierOf, which searches the authored modifiers. ApplyQuirks and RemoveQuirks hand the
 * authored quirks to the agent's Quirks component, where they then act on its vitals. ReturnGender
 * is an extension so that it can also be called on a missing background.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>Something that bears on a drifter's attributes: its past, its present, or a passing state such as hunger.</summary>
public sealed class DrifterAttributesEffect : PersistentProperties, ISurvivalGuideIdentifiable
{
    [Authored] TermRef _name;
    [Authored] TermRef _description;
    [Authored] DrifterLookProperties? _look;
    [Authored] bool _forceGender;
    [Authored] EGender _gender;
    [Authored] IconProperties? _iconProperties;
    [Authored] Color _color = Color.White;
    [Authored] DrifterAttributeModifier[] _modifiers = [];
    [Authored] AssignmentType _assignment;
    [Authored] AssignmentPriority _assignmentPriority = AssignmentPriority.Lowest;
    [Authored] QuirkBase[] _quirks = [];
    [Authored] WorldMapScoutingId _scoutingId;

    /// <summary>
    /// Hides the inherited Name, which is a plain string and still feeds SurvivalGuideIdentifier
    /// through base.Name.
    /// </summary>
    public new TermRef Name => _name;
    public TermRef Description => _description;

    /// <summary>Of whoever has this for a past; none leaves the look to the lot.</summary>
    public DrifterLookProperties? Look => _look;

    public bool ForceGender => _forceGender;
    public EGender Gender => _gender;
    public IconProperties? IconProperties => _iconProperties;
    public Color Color => _color;
    public DrifterAttributeModifier[] Modifiers => _modifiers;

    /// <summary>The duty that this past switches on, and with which priority.</summary>
    public AssignmentType Assignment => _assignment;
    public AssignmentPriority AssignmentPriority => _assignmentPriority;

    public WorldMapScoutingId ScoutingId => _scoutingId;

    public override Types Type => Types.DrifterAttributeEffect;

    /// <summary>
    /// Lower case, so an inherited name of "Cook" gives "drifterattributeeffect-cook". Renaming the
    /// asset changes the identifier.
    /// </summary>
    public string SurvivalGuideIdentifier => $"drifterattributeeffect-{base.Name.ToLowerInvariant()}";

    /// <param name="shownBy">Its <see cref="ILocalizationGenderProvider"/> chooses the pronouns.</param>
    public string ReturnStory(AgentDescriptor drifter, SceneObject shownBy) =>
        Texts.Fill(_description.Text, shownBy).Replace("%NAME%", drifter.Name.Split(' ')[0], StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// True for an entry whose modifier is 0 too, a case that ReturnModifier can't tell from a
    /// missing entry.
    /// </summary>
    public bool ReturnContainsAttributeType(AttributeType type) => ModifierOf(type) is not null;

    public int ReturnModifier(AttributeType type) => ModifierOf(type)?.Modifier ?? 0;

    public int ReturnAffinity(AttributeType type) => ModifierOf(type)?.Affinity ?? 0;

    /// <summary>
    /// Pair each call with one RemoveQuirks on the same agent: Quirks keeps duplicates, so applying
    /// twice makes a quirk act twice.
    /// </summary>
    public void ApplyQuirks(Agent agent)
    {
        foreach (var quirk in _quirks) quirk.ApplyToDrifter(agent.Quirks);
    }

    public void RemoveQuirks(Agent agent)
    {
        foreach (var quirk in _quirks) quirk.RemoveFromDrifter(agent.Quirks);
    }

    /// <summary>
    /// The first match wins and nothing is summed: with +2 and +3 both authored for Cooking, the
    /// result is the entry with +2.
    /// </summary>
    DrifterAttributeModifier? ModifierOf(AttributeType type)
    {
        foreach (var modifier in _modifiers)
            if (modifier.Type == type) return modifier;
        return null;
    }
}

public sealed class DrifterAttributeModifier
{
    [Authored] AttributeType _type = AttributeType.Construction;
    [Authored] int _modifier;
    [Authored] int _affinity;

    public AttributeType Type => _type;
    public int Modifier => _modifier;

    /// <summary>How much the drifter likes such work.</summary>
    public int Affinity => _affinity;

    /// <summary>
    /// Shows the sign of a gain as well: 3 becomes "+3", -2 becomes "-2" and 0 stays "0".
    /// </summary>
    public override string ToString() => $"{_modifier:+0;-0;0}";
}

public static class DrifterAttributesEffectExtensions
{
    /// <summary>
    /// The pattern also fails on null, so a drifter without a background gets the fallback.
    /// </summary>
    public static EGender ReturnGender(this DrifterAttributesEffect? background, EGender fallback) =>
        background is { ForceGender: true } ? background.Gender : fallback;
}

namespace WrackleGame;

public sealed partial class DrifterAttributes
{
    /// <summary>One skill.</summary>
    public sealed class Attribute
    {
        [Authored] AttributeType _type;
        [Authored] float _modifier = 0.05f;
        [Authored] TermRef _name;
        [Authored] TermRef _description;
        [Authored] TermRef _modifierTooltip;
        [Authored] TermRef _moraleTooltip = new("Attribute_Morale");
        [Authored] TermRef _affectedAssignmentsTooltip = new("Attribute_Duties");
        [Authored] AssignmentType[] _affectedAssignments = [];
        [Authored] bool _showInRerollDropdown = true;
        [Authored] Sprite _icon = null!;
        [Authored] string _animationParameter = "";

        /// <summary>Work for it comes only with this research.</summary>
        [Authored] TechTreeNode? _research;

        public AttributeType Type => _type;

        /// <summary>The share by which one point speeds up the work.</summary>
        public float Modifier => _modifier;

        public TermRef Name => _name;
        public TermRef Description => _description;
        public TermRef ModifierTooltip => _modifierTooltip;
        public TermRef MoraleTooltip => _moraleTooltip;
        public TermRef AffectedAssignmentsTooltip => _affectedAssignmentsTooltip;
        public IReadOnlyList<AssignmentType> AffectedAssignments => _affectedAssignments;

        /// <summary>The player may wish for it when choosing a crew.</summary>
        public bool ShowInRerollDropdown => _showInRerollDropdown;

        public Sprite Icon => _icon;
        public string AnimationParameter => _animationParameter;

        /// <summary>This town will never have work for it.</summary>
        public bool IsUseless => _research?.IsOutOfReach() ?? false;

        public string SurvivalGuideLink => $"Attribute_{_type}";

        /// <summary>The points bought.</summary>
        public int Expertise { get; internal set; }

        public bool ReturnAffectsAssignment(AssignmentType assignmentType) =>
            Array.IndexOf(_affectedAssignments, assignmentType) >= 0;
    }
}

/// <summary>A point was spent.</summary>
public sealed class AttributeEvent(GameEventType eventType, DrifterAttributes.AttributeType attributeType, Agent agent)
    : GameEvent(eventType)
{
    public DrifterAttributes.AttributeType AttributeType => attributeType;
    public Agent Agent => agent;
}

/*
 * Shows a drifter's expertise as a row of cells in which points can be spent. The row binds itself
 * to a drifter, gives one field to each attribute and refreshes the experience bar in each late
 * frame. A click or submit reaches the field's TryStep through Step of the base cell, which picks
 * the sound by the result.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>One drifter's way to the next level, and its expertise in each attribute.</summary>
public sealed class DrifterExpertiseRow : DrifterRow
{
    [Authored] FillField _levelProgressField = null!;
    [Authored] ChildBehaviourCache<DrifterExpertiseField> _expertiseFieldCache = new();

    protected override void OnLateFrame()
    {
        if (AgentReference.Exists()) _levelProgressField.Value = AgentReference.Attributes.ReturnNormalizedExperience();
    }

    public void Initialize(Agent drifter, IEnumerable<AttributeType> attributes)
    {
        SetDrifter(drifter);
        _expertiseFieldCache.Reset();
        foreach (var type in attributes) _expertiseFieldCache.Get(active: true).Initialize(drifter, type);
        _expertiseFieldCache.Trim();
        // Fills the bar at once, or a row handed to another drifter would show the former one's
        // progress until the next late frame.
        OnLateFrame();
    }

    public override DrifterCell ReturnCell(int column) => _expertiseFieldCache[column];
}

/// <summary>A drifter's expertise in one attribute. A point spent here can't be taken back.</summary>
public sealed class DrifterExpertiseField : DrifterCell
{
    [Authored] Label _counter = null!;
    /// <summary>Shown while a point can be spent here.</summary>
    [Authored] SceneObject _raiseMark = null!;
    [Authored] Image _background = null!;
    [Authored] ColorGradient _expertiseColor = null!;

    public Agent Drifter { get; private set; } = null!;
    public AttributeType Type { get; private set; }

    /// <summary>
    /// Stepping down is refused outright. With a maximum of 10, an offered attribute can be raised
    /// at 9 but not at 10.
    /// </summary>
    public override bool CanStep(bool increase) => increase && Drifter.Attributes is var sheet
        && sheet.IsOffered(Type) && sheet.ReturnExpertise(Type) < sheet.MaximumAttributeLevel;

    public void Initialize(Agent drifter, AttributeType type)
    {
        (Drifter, Type) = (drifter, type);
        ShowAffinity(drifter.Attributes.ReturnAffinityAmount(type));
        UpdateCounter();
    }

    // A finger that rests here only reads.
    public override void OnPointerClick(PointerEvent e)
    {
        if (!e.IsSecondary) base.OnPointerClick(e);
    }

    public override bool TryStep(bool increase)
    {
        // The check comes first, so a refused step never reaches the sheet; the sheet itself may
        // still say no.
        var isSpent = CanStep(increase) && Drifter.Attributes.TryLevelAttribute(Type);
        UpdateCounter();
        Describe();
        return isSpent;
    }

    protected override void Describe() => AgentEvent.Dispatch(Drifter, Type);

    void UpdateCounter()
    {
        var expertise = Drifter.Attributes.ReturnExpertise(Type);
        _counter.Text = expertise == 0 ? "" : $"{expertise}";
        // With a maximum of 10, an expertise of 4 takes the colour at 0.4; anything above the
        // maximum stays at the gradient's end.
        _background.Color = _expertiseColor.Evaluate(((float)expertise / Drifter.Attributes.MaximumAttributeLevel).Clamp01());
        _raiseMark.SetActive(CanStep(increase: true));
    }
}

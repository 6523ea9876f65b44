namespace WrackleGame;

/// <summary>Done when any of its children is.</summary>
public sealed class ORObjective : CompositeObjective
{
    public override bool IsOptional => base.IsOptional || Objectives.Any(child => child.IsOptional);

    public override bool IsCompleted() => base.IsCompleted() || Objectives.Any(child => child.IsCompleted());

    public override string GetNonLocalizedDescription() => Join(" or ", Objectives.Where(child => !child.IsHidden));
}

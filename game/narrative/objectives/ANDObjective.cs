namespace WrackleGame;

/// <summary>Done when all its children are, the optional ones too.</summary>
public sealed class ANDObjective : CompositeObjective
{
    public override bool IsOptional => base.IsOptional || Objectives.All(child => child.IsOptional);

    public override bool IsCompleted() => base.IsCompleted() || Objectives.All(child => child.IsCompleted());

    public override string ToString() => Join(" and ", Objectives);
}

namespace WrackleGame;

/// <summary>Done when any of its children is.</summary>
public sealed class ORObjective : CompositeObjective
{
    public override bool IsOptional => base.IsOptional || Objectives.Any(child => child.IsOptional);

    public override bool IsCompleted() => base.IsCompleted() || Objectives.Any(child => child.IsCompleted());

    /// <summary>Of several buildings that would do, the line tells of the one that is begun.</summary>
    public override string? GetParameterValue(string name)
    {
        if (base.GetParameterValue(name) is { } value) return value;
        var buildings = Objectives.OfType<BuildObjective>().ToList();
        return (buildings.Find(building => building.IsBegun) ?? buildings.FirstOrDefault())?.GetParameterValue(name);
    }

    public override string GetNonLocalizedDescription() => Join(" or ", Objectives.Where(child => !child.IsHidden));
}

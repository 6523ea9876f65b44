namespace WrackleGame;

/// <summary>Met once the town has a building of one of these kinds.</summary>
public sealed class AnyBuildableRequirement : RequirementBase
{
    [Authored] BuildableProperties[] _buildables = [];

    public override bool IsMet() => Community.PlayerCommunity is { } town && town.Buildables.Any(IsMatch);

    public bool IsMatch(Buildable buildable) => _buildables.Contains(buildable.Properties);

    public override Sprite? GetIcon() => null;

    public override bool TryGetAmount(out int amount)
    {
        amount = 0;
        return false;
    }
}

namespace WrackleGame;

/// <summary>Met when the town has at least one of these buildings, or when none is listed.</summary>
public struct BuildableRequirement
{
    [Authored] BuildableProperties[]? _buildables;

    public readonly bool ReturnCommunityHasBuildable(Community community) =>
        _buildables.IsNullOrEmpty() || _buildables.Any(properties => community.ReturnHasBuildable(properties));
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What can be researched, and in which order.</summary>
public sealed class TechTree : Asset
{
    [Authored] List<TechTreeNode> _nodes = [];

    public IReadOnlyList<TechTreeNode> Nodes => _nodes;

    /// <summary>Members of groups count.</summary>
    public bool ContainsUnlockable(ResearchUnlockable unlockable) =>
        _nodes.Exists(node => node.Unlockables.Any(held => held.Contains(unlockable)));

    /// <summary>The first node that lists it by itself, not inside a group.</summary>
    public bool TryGetUnlockableNode(ResearchUnlockable unlockable, [NotNullWhen(true)] out TechTreeNode? node) =>
        (node = _nodes.Find(candidate => candidate.Unlockables.Contains(unlockable))) is not null;

    /// <summary>Whether there was a locked node to unlock.</summary>
    public bool UnlockNodeWithUnlockable(ResearchUnlockable unlockable, bool validateDependencyIntegrity)
    {
        if (!TryGetUnlockableNode(unlockable, out var node) || node.IsUnlocked()) return false;
        node.Unlock();
        if (validateDependencyIntegrity) ValidateDependencyIntegrity(node);
        return true;
    }

    /// <summary>Unlocks everything that an unlocked node builds on.</summary>
    public static void ValidateDependencyIntegrity(TechTreeNode node)
    {
        if (!node.IsUnlocked()) return;
        foreach (var dependency in node.Dependencies)
        {
            dependency.Unlock();
            ValidateDependencyIntegrity(dependency);
        }
    }
}

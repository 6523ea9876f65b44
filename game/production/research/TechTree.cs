using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>What can be researched, and in which order.</summary>
public sealed class TechTree : Asset, IChecked
{
    [Authored] List<TechTreeRequirementProvider> _requirementProviders = [];
    [Authored] List<TechTreeNode> _nodes = [];
    /// <summary>"%NAME%" is the research that comes first, "%NEEDS%" what the town lacks for it.</summary>
    [Authored] TermRef _lockText, _lockTextWithNeeds;

    public IReadOnlyList<TechTreeNode> Nodes => _nodes;

    /// <summary>Nothing is left that this game could bring.</summary>
    public bool IsFullyUnlocked() => _nodes.TrueForAll(node => node.IsUnlocked() || node.IsOutOfReach());

    public int GetRemainingCost() => _nodes.Where(node => !node.IsUnlocked()).Sum(node => node.Cost);

    public bool FindTechTreeNodeByGuid(string? guid, [NotNullWhen(true)] out TechTreeNode? node) =>
        (node = _nodes.Find(candidate => candidate.Guid.ToString() == guid)) is not null;

    public TechTreeRequirementProvider? ReturnProvider(TechTreeRequirement requirement) =>
        _requirementProviders.Find(provider => provider.IsProviderFor(requirement));

    /// <summary>Members of groups count.</summary>
    public bool ContainsUnlockable(ResearchUnlockable unlockable) =>
        _nodes.Exists(node => node.Unlockables.Any(held => held.Contains(unlockable)));

    /// <summary>The first node that lists it by itself, not inside a group.</summary>
    public bool TryGetUnlockableNode(ResearchUnlockable unlockable, [NotNullWhen(true)] out TechTreeNode? node) =>
        (node = _nodes.Find(candidate => candidate.Unlockables.Contains(unlockable))) is not null;

    /// <summary>Why it can't be had yet; empty once it is unlocked.</summary>
    public string DescribeLock(ResearchUnlockable unlockable)
    {
        if (unlockable.IsUnlocked() || !TryGetUnlockableNode(unlockable, out var node)) return "";
        var needs = string.Join("\n", node.Requirements.Where(need => !need.IsMet()).Select(need => need.GetText()));
        return (needs == "" ? _lockText : _lockTextWithNeeds).Text
            .Replace("%NAME%", node.GetNameUnknownified("?"), StringComparison.Ordinal)
            .Replace("%NEEDS%", needs, StringComparison.Ordinal);
    }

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

    public IEnumerable<string> FindFaults()
    {
        foreach (var node in _nodes)
        {
            var id = node.AssetName;
            if (node.Cost == 0) yield return $"'{id}' needs a KnowledgeRequirement, which is its cost";
            if (node.Unlockables.Count == 0) yield return $"'{id}' unlocks nothing, and would count as researched from the start";
            if (_nodes.Find(other => other.Position.Near(node.Position)) is { } first && first != node)
            {
                var rows = string.Join(", ", FreeRows(node));
                yield return $"'{id}' stands on '{first.AssetName}'; its column has free rows: {rows}";
            }
            // Which also rules out circles.
            foreach (var before in node.Dependencies.Where(before => before.Position.X >= node.Position.X))
                yield return $"'{id}' must stand to the right of '{before.AssetName}', which it needs";
        }
        foreach (var twice in _nodes.SelectMany(node => node.Unlockables).CountBy(held => held).Where(count => count.Value > 1))
            yield return $"Several nodes unlock '{twice.Key}'";
    }

    IEnumerable<int> FreeRows(TechTreeNode node) =>
        Enumerable.Range(0, 8).Where(row => !_nodes.Exists(other => other.Position.Near(new(node.Position.X, row))));
}

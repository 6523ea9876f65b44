using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>One thing to research. It has no state of its own: it is unlocked when all that it grants is.</summary>
public sealed class TechTreeNode : Asset, IPanelContext
{
    /// <summary>Column and row in the panel.</summary>
    [Authored] public Vector2 Position;
    [Authored] List<TechTreeNode> _dependencies = [];
    [Authored] TermRef _name;
    [Authored] Sprite? _icon;
    [Authored] bool _firstSelected;
    [Authored] List<TechTreeRequirement> _requirements = [];
    [Authored] List<ResearchUnlockable> _unlockables = [];

    /// <summary>What the player reads; content knows it by <see cref="AssetName"/>.</summary>
    public new string Name => _name.Text;
    public string AssetName => base.Name;
    public IReadOnlyList<TechTreeNode> Dependencies => _dependencies;
    public Sprite? Icon => _icon;
    public bool FirstSelected => _firstSelected;
    public IReadOnlyList<TechTreeRequirement> Requirements => _requirements;
    public IReadOnlyList<ResearchUnlockable> Unlockables => _unlockables;
    /// <summary>The cable mast is unlocked both as a building and as the decoration that it places, and shown once.</summary>
    public IEnumerable<ResearchUnlockable> ShownUnlockables => _unlockables.DistinctBy(unlockable => unlockable.GetIcon());
    public PanelID PanelID => PanelID.TechTreePanel;
    public int Cost => GetRequirementAmount<KnowledgeRequirement>();

    public bool IsUnlocked() => _unlockables.TrueForAll(unlockable => unlockable.IsUnlocked());

    public void Unlock() => _unlockables.ForEach(unlockable => unlockable.Unlock());

    /// <summary>The cost never stands in the way: points are spent as they come.</summary>
    public bool IsResearchable() => !IsUnlocked()
        && _dependencies.TrueForAll(dependency => dependency.IsUnlocked())
        && _requirements.TrueForAll(requirement => requirement.IsMet());

    /// <summary>Only the story brings it, or what comes before it, and this game has none.</summary>
    public bool IsOutOfReach() => !IsUnlocked()
        && (_requirements.Exists(need => need.IsOutOfReach) || _dependencies.Exists(before => before.IsOutOfReach()));

    /// <summary>What the town must still research for it, itself last.</summary>
    public IReadOnlyList<TechTreeNode> ReturnWay()
    {
        List<TechTreeNode> way = [];
        Add(this);
        return way;

        void Add(TechTreeNode node)
        {
            if (node.IsUnlocked() || way.Contains(node)) return;
            node._dependencies.ForEach(Add);
            way.Add(node);
        }
    }

    /// <summary>The story hasn't revealed it yet.</summary>
    public bool IsUnknown() =>
        _requirements.Exists(requirement => requirement.Flags.HasFlag(TechTreeRequirementFlags.Unknown) && !requirement.IsMet());

    /// <summary>An unknown name keeps only the lengths of its words.</summary>
    public string GetNameUnknownified(string replacement) => IsUnknown()
        ? string.Concat(Name.Select(letter => char.IsWhiteSpace(letter) ? $"{letter}" : replacement))
        : Name;

    public bool ContainsRequirement<T>([NotNullWhen(true)] out T? requirement) where T : TechTreeRequirement =>
        (requirement = _requirements.OfType<T>().FirstOrDefault()) is not null;

    public int GetRequirementAmount<T>() where T : TechTreeRequirement
    {
        foreach (var requirement in _requirements)
            if (requirement is T && requirement.TryGetAmount(out var amount)) return amount;
        return 0;
    }
}

namespace WrackleGame;

/// <summary>One thing to research. It has no state of its own: it is unlocked when all that it grants is.</summary>
public class TechTreeNode : Asset
{
    [Authored] List<TechTreeNode> _dependencies = [];
    [Authored] List<ResearchUnlockable> _unlockables = [];

    public IReadOnlyList<TechTreeNode> Dependencies => _dependencies;
    public IReadOnlyList<ResearchUnlockable> Unlockables => _unlockables;

    public bool IsUnlocked() => _unlockables.TrueForAll(unlockable => unlockable.IsUnlocked());

    public void Unlock() => _unlockables.ForEach(unlockable => unlockable.Unlock());
}

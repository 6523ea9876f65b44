namespace WrackleGame;

/// <summary>A definition that becomes available for the rest of the run once something unlocks it.</summary>
public abstract class Unlockable : PersistentProperties
{
    public virtual void Unlock() => UnlockableManager.Unlock(this);

    public virtual bool IsUnlocked() => UnlockableManager.IsUnlocked(this);

    /// <summary>Whether it is that one, or a group that holds it.</summary>
    public virtual bool Contains(Unlockable unlockable) => unlockable == this;
}

/// <summary>Several that are unlocked together.</summary>
public sealed class UnlockableGroup : Unlockable
{
    [Authored] Unlockable[] _unlockables = [];

    public override Types Type => Types.UnlockableGroup;

    public override void Unlock() => Array.ForEach(_unlockables, member => member.Unlock());

    public override bool IsUnlocked() => Array.TrueForAll(_unlockables, member => member.IsUnlocked());

    public override bool Contains(Unlockable unlockable) => _unlockables.Contains(unlockable);
}

public sealed class UnlockableEvent(GameEventType type, Unlockable unlockable) : GameEvent(type)
{
    public Unlockable Unlockable => unlockable;
}

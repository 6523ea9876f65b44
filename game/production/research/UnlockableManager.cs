namespace WrackleGame;

/// <summary>Remembers what this run has unlocked, in the order in which it came.</summary>
public sealed class UnlockableManager : Component
{
    [Serializable]
    public sealed class PersistentData(UnlockableManager manager)
    {
        readonly string[]? _unlocked = manager._unlocked.Count > 0
            ? [.. manager._unlocked.Select(guid => guid.ToString())]
            : null;

        public void Restore()
        {
            var current = Instance ?? throw new NotSupportedException("UnlockableManager cannot be restored when it is null!");
            if (_unlocked is not null) current._unlocked = [.. _unlocked.Select(Guid.Parse)];
        }
    }

    static readonly PerScene<UnlockableManager?> Current = new(() => null);

    List<Guid> _unlocked = [];

    [OnlyAlive] static UnlockableManager? Instance => Current.Value.OrNull();

    protected override void OnCreated()
    {
        if (Instance.Exists()) Destroy();
        else Current.Value = this;
    }

    public static void Unlock(Unlockable unlockable)
    {
        if (Instance.Exists() && Instance._unlocked.AddUnique(unlockable.Guid))
            new UnlockableEvent(GameEventType.UnlockableUnlocked, unlockable).Dispatch();
    }

    public static bool IsUnlocked(Unlockable unlockable) => Instance.Exists() && Instance._unlocked.Contains(unlockable.Guid);

    public static bool IsLastUnlocked(TechTreeNode? node) =>
        Instance?._unlocked is [.., var last] && node is not null && node.Unlockables.Any(unlockable => unlockable.Guid == last);

    public static PersistentData? GetPersistentData() => Instance.Exists() ? new(Instance) : null;
}

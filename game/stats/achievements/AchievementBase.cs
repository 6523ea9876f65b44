namespace WrackleGame;

/// <summary>
/// Something to be proud of. Each kind watches for its own condition while the game scene runs. What is achieved belongs to the
/// player's profile, never to a save.
/// </summary>
public abstract class AchievementBase : Asset, IPanelContext
{
    [Authored] AchievementId _id;
    [Authored] TermRef _name, _description;
    [Authored] Sprite _icon = null!;
    [Authored(Default = "stamp_locked")] Sprite _iconLocked = null!;

    public AchievementId Id => _id;
    public new TermRef Name => _name;
    public TermRef Description => _description;
    public Sprite Icon => _icon;
    public Sprite IconLocked => _iconLocked;
    public PanelID PanelID => PanelID.Achievement;

    public PlayerProfile? PlayerProfile { get; private set; }
    public AchievementProgress? Progress { get; protected set; }
    public bool ItIsAchieved { get; private set; }

    /// <summary>What the kind listens to, until it unlocks, gives up or the scene ends.</summary>
    protected GameEventListeners Listeners { get; } = new();

    protected static IReadOnlyList<Agent> Drifters => Community.PlayerCommunity?.Agents ?? [];
    protected static IReadOnlyList<Bird> Birds => Community.PlayerCommunity?.Birds ?? [];
    protected static IReadOnlyList<Buildable> Buildings => Community.PlayerCommunity?.Buildables ?? [];
    protected static IReadOnlyList<Day> Days => GameManager.TimeManager?.Days ?? [];

    /// <summary>One that the player already has stays idle for the run.</summary>
    public void Initialize(PlayerProfile player)
    {
        PlayerProfile = player;
        ItIsAchieved = player.IsAchievementUnlocked(this);
        if (!ItIsAchieved) Initialize();
    }

    public virtual void Uninitialize() => Listeners.RemoveAll();

    /// <summary>The game has been played to its end. Few kinds care.</summary>
    public virtual void UnlockAchievement(PlayerProfile? playerProfile) { }

    /// <summary>The kind subscribes, and then tests its condition if that may hold already.</summary>
    protected abstract void Initialize();

    /// <summary>Records it and stops listening; false when it was achieved before.</summary>
    protected bool UnlockAchievement()
    {
        if (ItIsAchieved) return false;
        PlayerProfile?.UnlockAchievement(this);
        ItIsAchieved = true;
        Uninitialize();
        return true;
    }

    protected void UnlockIf(bool isMet)
    {
        if (isMet) UnlockAchievement();
    }
}

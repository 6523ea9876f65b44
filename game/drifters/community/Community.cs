namespace WrackleGame;

/// <summary>A town: who lives in it, what stands in it and what is to be done there.</summary>
public sealed partial class Community
{
    /// <summary>Regular communities hold the gulls and drifters that are still out at sea.</summary>
    public enum Type { Regular = 0, Player = 1, Abandoned = 2 }

    sealed class Register
    {
        public readonly List<Community> All = [];
        public Community? Player, Abandoned;
    }

    const int RegularCommunities = 5;

    static readonly PerScene<Register> Registered = new(() => new());

    public Community(string? name, Type type)
    {
        var register = Registered.Value;
        if (type != Type.Regular && register.All.Exists(other => other.CommunityType == type))
        {
            Log.Error($"Can't add another community of type {type}!");
            return;
        }
        Name = string.IsNullOrEmpty(name) ? ReturnDefaultName(type) : name;
        CommunityType = type;
        if (type == Type.Abandoned) register.Abandoned = this;
        if (type == Type.Player)
        {
            register.Player = this;
            Inventory = new();
            Research = new(this);
        }
        register.All.Add(this);
    }

    /// <summary>In the order of their making, which saves keep: a record names a community by its place here.</summary>
    public static IReadOnlyList<Community> Communities => Registered.Value.All;

    /// <summary>None before a run exists.</summary>
    public static Community? PlayerCommunity => Registered.Value.Player;

    /// <summary>Owns the boats that the player left behind.</summary>
    public static Community? AbandonedCommunity => Registered.Value.Abandoned;

    public string Name { get; set; } = "";
    public Type CommunityType { get; }

    /// <summary>Only the player's community has one.</summary>
    public CommunityInventory Inventory { get; } = null!;

    /// <summary>Only the player's community has one.</summary>
    public CommunityResearch Research { get; } = null!;

    public Signal AgentsUpdatedEvent { get; } = new();
    public Signal BirdsUpdatedEvent { get; } = new();
    public Signal BoatsUpdatedEvent { get; } = new();
    public Signal HouseUpdateEvent { get; } = new();
    public Signal MooringPointsUpdatedEvent { get; } = new();
    public Signal BirdhousesUpdatedEvent { get; } = new();
    public Signal BuildablesUpdatedEvent { get; } = new();
    public Signal BeautyScoreUpdated { get; } = new();

    public static int ReturnCommunityIndex(Community? community) =>
        community is null ? -1 : Registered.Value.All.IndexOf(community);

    public static List<Community> ReturnRegularCommunities() =>
        Registered.Value.All.FindAll(community => community.CommunityType == Type.Regular);

    public static Community? ReturnRandomCommunity() => WrackleGame.Random(ReturnRegularCommunities());

    /// <summary>Those of a new game.</summary>
    public static void CreateAll()
    {
        for (var i = 0; i < RegularCommunities; i++) _ = new Community(null, Type.Regular);
        _ = new Community(null, Type.Player);
        _ = new Community(null, Type.Abandoned);
    }

    public static void DestroyAll()
    {
        var all = Registered.Value.All;
        for (var i = all.Count - 1; i >= 0; i--) all[i].OnDestroy();
        all.Clear();
    }

    public bool IsPlayerCommunity() => this == PlayerCommunity;

    public override string ToString() => Name;

    void OnDestroy()
    {
        foreach (var storage in Storages)
            if (storage.Buildable.Exists() && storage.Buildable.Inventory.Exists()) storage.Buildable.Inventory.Destroy();
        DestroyProjects();
        ClearEvents();
    }

    void ClearEvents()
    {
        AgentsUpdatedEvent.Clear();
        BirdsUpdatedEvent.Clear();
        BoatsUpdatedEvent.Clear();
        HouseUpdateEvent.Clear();
        MooringPointsUpdatedEvent.Clear();
        BirdhousesUpdatedEvent.Clear();
        BuildablesUpdatedEvent.Clear();
        BeautyScoreUpdated.Clear();
    }

    static string ReturnDefaultName(Type type) => type == Type.Player
        ? Session.Profile?.ActiveRun?.CommunityName ?? ""
        : GameSettings.Installed?.DataSettings.ReturnRandomCommunityName() ?? "";

    /// <summary>Measured on the water plane; of two that are equally near, the first.</summary>
    static T? ReturnNearest<T>(Vector3 position, IEnumerable<T> candidates, Func<T, Vector3> positionOf) where T : class =>
        candidates.MinBy(candidate => positionOf(candidate).DistanceToLeveledSquared(position));
}

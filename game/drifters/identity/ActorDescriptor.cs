/*
 * Enters a descriptor into a registry while its base constructor runs, under a fresh id for a new
 * creature or the saved id for a restored one, so the lookups here find it without a further call.
 * Spawn and Restore leave the making of the body to the subclass and keep the result in Actor,
 * which OnActorKilled clears while the registry entry stays. Names are drawn against that same
 * registry, and ToPersistentData turns it into the records of a save.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// Who a creature is. It exists before the body and after its death; quests, rescues and saves know it by its id.
/// </summary>
public abstract partial class ActorDescriptor : IPanelContext
{
    /// <summary>
    /// Counts the first draw too, so DrawName redraws at most 19 times.
    /// </summary>
    const int NameTries = 20;

    static readonly PerScene<OrderedDictionary<ushort, ActorDescriptor>> Registry = new(() => []);

    protected ActorDescriptor(ActorType actorType)
    {
        ActorType = actorType;
        UniqueID = ReturnUnusedID();
        // The subclass's constructor body runs only after this, so a search of the registry can
        // already meet the descriptor with its name still empty.
        Register();
    }

    protected ActorDescriptor(ActorProfile profile) : this(profile.ActorProperties.ActorType) => ActorProfile = profile;

    protected ActorDescriptor(PersistentDataBase record)
    {
        // Must come before Register, which files the descriptor under the id that the record puts
        // in.
        record.Restore(this);
        Register();
    }

    /// <summary>Never used again in this game; 0 is nobody.</summary>
    public ushort UniqueID { get; private set; }

    /// <summary>It came from a save.</summary>
    public bool Restored { get; private set; }

    /// <summary>None before the body is spawned and after it died.</summary>
    public ActorBehaviour? Actor { get; private set; }

    public ActorType ActorType { get; private set; }
    public ActorProfile? ActorProfile { get; private set; }
    public string Name { get; private set; } = "";

    /// <summary>The name was set.</summary>
    public Signal<ActorDescriptor> UpdatedEvent { get; } = new();

    public abstract PanelID PanelID { get; }
    public abstract WorldMapScoutingId ScoutingId { get; }

    public static ActorDescriptor? CreateInstance(ActorType actorType)
    {
        if (actorType == ActorType.Agent) return AgentDescriptor.CreateInstance();
        if (actorType == ActorType.Seagull) return BirdDescriptor.CreateInstance(actorType);
        Log.Error($"There are no creatures of the type {actorType}.");
        return null;
    }

    public static bool TryGet<T>([NotNullWhen(true)] out T? descriptor, ushort id) where T : ActorDescriptor =>
        (descriptor = Registry.Value.GetValueOrDefault(id) as T) is not null;

    /// <summary>
    /// Takes the first holder of the profile and only then checks its type, so the result is false
    /// if that one isn't a T.
    /// </summary>
    public static bool TryGet<T>([NotNullWhen(true)] out T? descriptor, ActorProfile actorProfile) where T : ActorDescriptor =>
        (descriptor = Registry.Value.Values.FirstOrDefault(known => known.ActorProfile == actorProfile) as T) is not null;

    public static bool TryGet<T>([NotNullWhen(true)] out T? descriptor, string localizationParameter) where T : ActorDescriptor
    {
        descriptor = Registry.Value.Values.FirstOrDefault(
            known => known.ActorProfile?.LocalizationParameter == localizationParameter) as T;
        return descriptor is not null;
    }

    public static T? GetActorProperties<T>() where T : ActorProperties =>
        GameSettings.Instance?.AgentSettings.GetActorProperties<T>();

    public static T? GetActorProperties<T>(ActorType actorType) where T : ActorProperties
    {
        if (GameSettings.Instance!.AgentSettings.TryGetActorProperties<T>(out var properties, actorType)) return properties;
        Log.Error(
            $"Unable to find ActorProperties for ActorType.{actorType}. Add an ActorProperties for this type to AgentSettings!");
        return null;
    }

    public static ActorDescriptorPersistentData ToPersistentData() =>
        new(Registry.Value.Values.Select(descriptor => descriptor.GetPersistentData()));

    public ActorBehaviour Spawn(Community community, Vector3 position) => Actor = SpawnActor(community, position);

    public T Spawn<T>(Community community, Vector3 position) where T : ActorBehaviour => (T)Spawn(community, position);

    /// <summary>
    /// A null from RestoreActor goes into Actor as well and leaves the descriptor without a body.
    /// </summary>
    public T? Restore<T>(Community community, object persistentData) where T : ActorBehaviour =>
        (T?)(Actor = RestoreActor(community, persistentData));

    public void OnActorKilled(ActorBehaviour? actor)
    {
        // Only the body held now counts: word of another one's death leaves Actor as it is.
        if (ReferenceEquals(Actor, actor)) Actor = null;
    }

    /// <summary>A blank name is replaced by one drawn by lot.</summary>
    public void SetName(string? name)
    {
        Name = string.IsNullOrWhiteSpace(name) ? GenerateName() : name;
        UpdatedEvent.Raise(this);
    }

    public abstract string GenerateName();

    /// <summary>The sign on the chart's compass.</summary>
    public virtual Sprite? GetBearingIcon() => null;

    public abstract PersistentDataBase GetPersistentData();

    public override string ToString() => Name;

    protected abstract ActorBehaviour SpawnActor(Community community, Vector3 position);

    protected abstract ActorBehaviour? RestoreActor(Community community, object persistentData);

    /// <summary>Everybody whom this game has known, also the dead.</summary>
    protected static IEnumerable<ActorDescriptor> ReturnAll() => Registry.Value.Values;

    /// <summary>Everybody is called by the first name: it is one that no other bears, for as long as those last.</summary>
    protected static string DrawName(Func<string> draw)
    {
        // The descriptor being named is registered too, so its present first name counts as taken.
        // With an "Ada Moss" known, "Ada Reed" is drawn again.
        var taken = ReturnAll().Select(other => FirstOf(other.Name)).ToHashSet();
        var name = draw();
        // The last draw goes out unchecked, so lists with too few names give a double instead of
        // an endless loop.
        for (var tries = 1; tries < NameTries && taken.Contains(FirstOf(name)); tries++) name = draw();
        return name;
    }

    static string FirstOf(string name) => name.Split(' ')[0];

    static ushort ReturnUnusedID()
    {
        var registry = Registry.Value;
        // Counts in an int, since a ushort would wrap from 65535 to 0 and the loop would not end.
        // The lowest free number wins: with 1, 2 and 4 registered it returns 3.
        for (var id = 1; id <= ushort.MaxValue; id++)
            if (!registry.ContainsKey((ushort)id)) return (ushort)id;
        Log.Error("Unable to assign unique ID to ActorDescriptor, it seems al ids have been taken!");
        return 0;
    }

    void Register()
    {
        // Id 0, given when no number is left, isn't filed, so such a descriptor can't be looked
        // up. Setting by key replaces an entry of the same id instead of throwing.
        if (UniqueID != 0) Registry.Value[UniqueID] = this;
    }
}

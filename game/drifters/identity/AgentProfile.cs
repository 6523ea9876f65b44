/*
 * Holds the authored facts of a story drifter and makes from them a descriptor, a place at a
 * landmark and the decision whether its quest may start. GetDescriptor searches the registry for
 * this profile and creates a descriptor only if there is none, so repeated spawns lead to the same
 * drifter, as does a load that brings the profile back.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A drifter of the story. One profile gives one drifter in a game.</summary>
public sealed class AgentProfile : ActorProfile, IQuestStarter
{
    [Authored] AgentProperties _properties = null!;
    [Authored] EGender[] _genders = [];
    [Authored] DrifterAttributesEffect? _pastBackground;
    [Authored] DrifterLookProperties? _look;
    [Authored] ItemProperties[] _items = [];
    [Authored] Sprite? _bearingIcon;
    [Authored] QuestProperties? _quest;
    [Authored] bool _questRequiresSaveWithMinimumVersion;
    [Authored] string _questMinimumVersion = "";
    [Authored] LandmarkBehaviour? _landmark;
    [Authored] WorldRegionType[] _regions = [];

    public AgentProperties Properties => _properties;
    public DrifterAttributesEffect? PastBackground => _pastBackground;

    /// <summary>None for a look drawn by lot.</summary>
    public DrifterLookProperties? Look => _look;

    /// <summary>What the drifter carries when it is rescued.</summary>
    public IReadOnlyList<ItemProperties> Items => _items;

    public Sprite? BearingIcon => _bearingIcon;

    /// <summary>Starts when the drifter is met.</summary>
    public QuestProperties? Quest => _quest;

    QuestProperties? IQuestStarter.QuestToStart => _quest;

    /// <summary>What the drifter waits on; left out, whatever suits the region.</summary>
    public LandmarkBehaviour? Landmark => _landmark;

    public IReadOnlyList<WorldRegionType> Regions => _regions;

    public override ActorProperties ActorProperties => _properties;

    /// <summary>
    /// An empty list leaves the choice to the general draw.
    /// </summary>
    public EGender GetRandomGender() => _genders.TryGetRandom(out var gender) ? gender : AgentProperties.GetRandomGender();

    public bool HasQuestToStart(AgentDescriptor descriptor)
    {
        // A quest that StoryManager already knows isn't offered again.
        if (_quest is null || StoryManager.TryGetQuest(_quest, out _)) return false;
        // The version rule concerns only drifters from a save; a new drifter, a quest without the
        // rule or a missing save info passes at once.
        if (!descriptor.Restored || !_questRequiresSaveWithMinimumVersion || PersistenceManager.SaveMetaInfo is not { } save)
            return true;
        // A minimum version that can't be parsed blocks nothing; otherwise a save from before it
        // keeps the quest from starting.
        return !_questMinimumVersion.TryParse(out var oldest) || !save.Version.ReturnComesBefore(oldest);
    }

    public AgentDescriptor GetDescriptor() =>
        ActorDescriptor.TryGet<AgentDescriptor>(out var known, this) ? known : AgentDescriptor.CreateInstance(this);

    public override ActorDescriptor GetActorDiscriptor() => GetDescriptor();

    public override bool Spawn(ILandmarkPickerSettings settings) => Spawn(settings, out _);

    public bool Spawn(ILandmarkPickerSettings settings, [NotNullWhen(true)] out LandmarkSpawner? spawner)
    {
        // The descriptor is fetched or made before a place is found, so after a failure it stays
        // registered and the next attempt uses it again.
        if (settings.SpawnDrifter(out spawner, GetDescriptor(), _quest, _landmark)) return true;
        Log.Info($"Unable to spawn drifter profile '{this}'");
        return false;
    }
}

/*
 * Holds the authored pools and numbers that drifters share, and picks voices and genders from
 * them. The voice methods all go through VoicePacksOf, which chooses the array for a gender, so an
 * index means something only together with the gender it was taken with. ReturnVoicePackIndex
 * turns a pack into such an index and ReturnVoicePack turns it back. AgentFeedback reads the idle
 * and attention values to time its calls.
 */
namespace WrackleGame;

/// <summary>What every drifter is made from, and the lots from which a new one is drawn.</summary>
public sealed class AgentProperties : ActorProperties
{
    [Authored] Agent _prefab = null!;
    [Authored] int _storageCapacity = 5;
    [Authored] NameGenerator[] _maleNameGenerators = [];
    [Authored] NameGenerator[] _femaleNameGenerators = [];
    [Authored] DrifterAttributes _attributeProperties = null!;
    [Authored] DrifterAttributesEffect[] _pastBackgrounds = [];
    [Authored] DrifterAttributesEffect[] _presentBackgrounds = [];
    [Authored] DrifterAttributesEffect[] _specializedBackgrounds = [];
    [Authored] VitalProperties _vitalProperties = null!;
    [Authored] DrifterLoad _backpackPrefab = null!;
    [Authored] DrifterLookSettings _drifterLooks = null!;
    [Authored] VoicePackProperties[] _maleVoicePacks = [];
    [Authored] VoicePackProperties[] _femaleVoicePacks = [];
    [Authored] float _minVoicePitch = 1;
    [Authored] float _maxVoicePitch = 1;
    /// <summary>
    /// Must be exceeded by the idle time that AgentFeedback adds up, and the attention interval by
    /// its own sum, before a drifter calls out.
    /// </summary>
    [Authored] RandomInRange _idleTimeBeforeFeedback = new(100, 120);
    /// <summary>
    /// Tested before the turn's time is added. With 5 and turns that each count for 2, the sums
    /// tested are 0, 2, 4 and 6, so the call ends on the fourth turn.
    /// </summary>
    [Authored] float _attentionDuration = 5;
    [Authored] RandomInRange _attentionInterval = new(10, 15);
    [Authored] ProjectBlocker _handledBlockers = ProjectBlocker.StorageSpace;

    public Agent Prefab => _prefab;
    public int StorageCapacity => _storageCapacity;
    public IReadOnlyList<NameGenerator> MaleNameGenerators => _maleNameGenerators;
    public IReadOnlyList<NameGenerator> FemaleNameGenerators => _femaleNameGenerators;
    public DrifterAttributes AttributeProperties => _attributeProperties;
    public IReadOnlyList<DrifterAttributesEffect> PastBackgrounds => _pastBackgrounds;
    public IReadOnlyList<DrifterAttributesEffect> PresentBackgrounds => _presentBackgrounds;

    /// <summary>Never drawn by lot: the story brings these people.</summary>
    public IReadOnlyList<DrifterAttributesEffect> SpecializedBackgrounds => _specializedBackgrounds;

    public VitalProperties VitalProperties => _vitalProperties;
    public DrifterLoad BackpackPrefab => _backpackPrefab;
    public DrifterLookSettings DrifterLooks => _drifterLooks;
    public IReadOnlyList<VoicePackProperties> MaleVoicePacks => _maleVoicePacks;
    public IReadOnlyList<VoicePackProperties> FemaleVoicePacks => _femaleVoicePacks;
    public float MinVoicePitch => _minVoicePitch;
    public float MaxVoicePitch => _maxVoicePitch;
    public RandomInRange IdleTimeBeforeFeedback => _idleTimeBeforeFeedback;
    public float AttentionDuration => _attentionDuration;
    public RandomInRange AttentionInterval => _attentionInterval;

    /// <summary>What must block a project for an idle drifter to complain of it.</summary>
    public ProjectBlocker HandledBlockers => _handledBlockers;

    public override void Initialize() => _vitalProperties.Initialize();

    /// <summary>
    /// The random gender is drawn first and handed to the background, whose answer is the one
    /// returned.
    /// </summary>
    public static EGender GetRandomGender(DrifterAttributesEffect? background = null) =>
        background.ReturnGender(WrackleGame.RandomEnum<EGender>());

    /// <summary>
    /// Null if the gender's array is empty.
    /// </summary>
    public VoicePackProperties? ReturnRandomVoicePack(EGender gender) =>
        VoicePacksOf(gender).TryGetRandom(out var pack) ? pack : null;

    /// <summary>A random one for an index that the list lacks.</summary>
    public VoicePackProperties? ReturnVoicePack(EGender gender, int index) =>
        VoicePacksOf(gender).GetValueOrNull(index) ?? ReturnRandomVoicePack(gender);

    /// <summary>
    /// -1 for a pack that isn't in the array of the descriptor's gender; ReturnVoicePack answers
    /// such an index with a random pack.
    /// </summary>
    public int ReturnVoicePackIndex(AgentDescriptor descriptor) =>
        Array.IndexOf(VoicePacksOf(descriptor.Gender), descriptor.VoicePack);

    /// <summary>
    /// Any other gender throws, so callers must settle on one of these two before they ask for a
    /// voice.
    /// </summary>
    VoicePackProperties[] VoicePacksOf(EGender gender) => gender switch
    {
        EGender.Male => _maleVoicePacks,
        EGender.Female => _femaleVoicePacks,
        _ => throw new NotSupportedException($"No voicepacks set for {gender}."),
    };
}

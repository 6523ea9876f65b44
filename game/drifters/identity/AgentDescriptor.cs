/*
 * Draws a drifter's identity from AgentProperties, a story profile and what others in the registry
 * already bear. The values depend on one another in order: Initialize picks the backgrounds, the
 * past one settles the gender, the gender guides voice, look and name, and the backgrounds then
 * give the attribute variation. A setter called later therefore replaces what an earlier step
 * drew. The rest ties this identity to a body: spawning or restoring creates one through
 * CreateBody unless it exists, the look methods dress its rig, and OnAgentKilled lets it go.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Who a drifter is: gender, name, voice, look, and the two backgrounds that shape its attributes.</summary>
public sealed partial class AgentDescriptor : ActorDescriptor
{
    AgentDescriptor(AgentProperties properties) : base(properties.ActorType) => Properties = properties;

    AgentDescriptor(AgentProfile profile) : base(profile) => Properties = profile.Properties;

    AgentDescriptor(PersistentData record) : base(record) => Properties = GetProperties();

    /// <summary>None before the body is spawned and after it died.</summary>
    public Agent? Agent { get; private set; }

    public AgentProperties Properties { get; }
    public EGender Gender { get; private set; } = EGender.Male;
    public VoicePackProperties? VoicePack { get; private set; }
    public float VoicePitch { get; private set; } = 1;
    public DrifterLookProperties LookProperties { get; private set; } = null!;
    public DrifterLookProperties.Indices LookIndices { get; private set; } = null!;

    /// <summary>Worn over the own look for a while, as that of a disease.</summary>
    public DrifterLookProperties? AlternativeLook { get; private set; }

    /// <summary>The attribute that the drifter's bearing shows.</summary>
    public int AttributesVariation { get; private set; }

    public bool IsRefugee { get; private set; }
    public DrifterAttributesEffect? PastBackground { get; private set; }
    public DrifterAttributesEffect? PresentBackground { get; private set; }

    /// <summary>An alternative look was put on or taken off.</summary>
    public Signal OnLookUpdated { get; } = new();

    public AgentProfile? AgentProfile => ActorProfile as AgentProfile;
    public DialogueTreeProperties? DialogueProperties => ActorProfile?.DialogueProperties;
    public override PanelID PanelID => PanelID.AgentPanel;
    public override WorldMapScoutingId ScoutingId => PastBackground?.ScoutingId ?? WorldMapScoutingId.Drifter;

    public static AgentProperties GetProperties() => GetActorProperties<AgentProperties>()!;

    /// <summary>Whatever isn't given is drawn by lot.</summary>
    public static AgentDescriptor CreateInstance(DrifterAttributesEffect? pastBackground = null)
    {
        var descriptor = new AgentDescriptor(GetProperties());
        descriptor.Initialize(pastBackground);
        return descriptor;
    }

    public static AgentDescriptor CreateInstance(AgentProfile agentProfile)
    {
        var descriptor = new AgentDescriptor(agentProfile);
        descriptor.Initialize(agentProfile.GetRandomGender(), agentProfile.Name, agentProfile.PastBackground, null);
        // Comes after Initialize, so that the profile's look wins over the one from its past
        // background.
        if (agentProfile.Look is { } look) descriptor.SetLookProperties(look);
        return descriptor;
    }

    public void Initialize(DrifterAttributesEffect? pastBackground = null, DrifterAttributesEffect? presentBackground = null) =>
        Initialize(AgentProperties.GetRandomGender(), null, pastBackground, presentBackground);

    public void Initialize(EGender gender, string? name, DrifterAttributesEffect? pastBackground,
        DrifterAttributesEffect? presentBackground)
    {
        // Set before the past is drawn, so that Draw counts it as borne and picks a different past
        // while unused ones are left.
        PresentBackground = presentBackground ?? Draw(Properties.PresentBackgrounds);
        var past = pastBackground ?? Draw(Properties.PastBackgrounds);
        SetPastBackground(past, gender);
        // Waits for the gender, which picks the name generators when the name is blank.
        SetName(name);
        SetAttributeVariation(past, PresentBackground);
    }

    /// <summary>
    /// The drifter still counts as bearer of an old background while its replacement is drawn, so a
    /// reroll brings a different one as long as unused ones remain.
    /// </summary>
    public void Reroll(DrifterAttributesEffect? pastBackground, DrifterAttributesEffect? presentBackground) =>
        Initialize(pastBackground, presentBackground);

    /// <summary>Draws a voice to go with it.</summary>
    public void SetGender(EGender gender)
    {
        Gender = gender;
        VoicePack = Properties.ReturnRandomVoicePack(gender);
        VoicePitch = Dice.Shared.Range(Properties.MinVoicePitch, Properties.MaxVoicePitch);
    }

    public void SetPastBackground(DrifterAttributesEffect background) => SetPastBackground(background, Gender);

    /// <summary>A background may prescribe gender and look.</summary>
    public void SetPastBackground(DrifterAttributesEffect background, EGender gender)
    {
        PastBackground = background;
        // Goes before the look, because a background without a look has one drawn for the gender
        // set here.
        SetGender(background.ReturnGender(gender));
        SetLookProperties(background.Look);
    }

    /// <summary>Without one, a look of the drifter's gender is drawn.</summary>
    public void SetLookProperties(DrifterLookProperties? look)
    {
        // Setting the look already worn keeps its indices, while null draws a look and indices
        // again.
        if (look is not null && look == LookProperties) return;
        LookProperties = look ?? Properties.DrifterLooks.ReturnRandomLookProperties(Gender);
        LookIndices = LookProperties.GetRandomIndices();
    }

    public void SetVoicePack(int index) => VoicePack = Properties.ReturnVoicePack(Gender, index);

    public void SetVoicePitch(float pitch) => VoicePitch = pitch;

    public void SetIsRefugee(bool isRefugee) => IsRefugee = isRefugee;

    public void SetAttributesVariation(int variation) => AttributesVariation = variation;

    /// <summary>One of the attributes for which the backgrounds have the greatest affinity.</summary>
    public void SetAttributeVariation(params DrifterAttributesEffect[] backgrounds)
    {
        var modifiers = backgrounds.SelectMany(background => background.Modifiers).ToList();
        // Starts from 0, so negative affinities can't win. Affinities of 1, 3 and 3 give 3, and
        // one of the last two is drawn; with -1 and -2 the best stays 0, nothing matches, and the
        // old variation is kept.
        var best = modifiers.Aggregate(0, (most, modifier) => Math.Max(most, modifier.Affinity));
        if (modifiers.FindAll(modifier => modifier.Affinity == best).TryGetRandom(out var drawn))
            AttributesVariation = (int)drawn.Type;
    }

    /// <summary>
    /// DrawName runs the lambda again for a further try, so the generator is picked anew along with
    /// the name.
    /// </summary>
    public override string GenerateName() => Gender switch
    {
        EGender.Male => DrawName(() => Properties.MaleNameGenerators.GetRandom().ReturnName()),
        EGender.Female => DrawName(() => Properties.FemaleNameGenerators.GetRandom().ReturnName()),
        _ => throw new NotSupportedException($"No name generators set for gender {Gender}."),
    };

    public bool HasQuestToStart() => AgentProfile?.HasQuestToStart(this) ?? false;

    /// <summary>
    /// A true HasQuestToStart implies a profile, which is why it can be read here without a check.
    /// </summary>
    public bool TryGetQuestToStart([NotNullWhen(true)] out QuestProperties? quest) =>
        (quest = HasQuestToStart() ? AgentProfile!.Quest : null) is not null;

    /// <summary>
    /// The quest is asked about at the time of the call, so the distress sign gives way to the
    /// profile's own icon once there is no quest left to start.
    /// </summary>
    public override Sprite? GetBearingIcon() =>
        HasQuestToStart() ? GameSettings.Instance!.LandmarkSettings.DistressSignalBearingIcon : AgentProfile?.BearingIcon;

    public void ApplyLooks(DrifterRig rig) => LookProperties.ApplyIndices(rig, LookIndices);

    /// <summary>Takes over what a rig from a save wears: the lists of the look may have changed since.</summary>
    public void RestoreLooks(DrifterRig rig)
    {
        // Here the rig leads and the stored indices follow it; it is dressed again only if
        // ReturnIndices asks for that.
        LookIndices = LookProperties.ReturnIndices(rig, out var reapply);
        if (reapply) ApplyLooks(rig);
    }

    public void ApplyLooksForPortrait(DrifterRig rig, DrifterLookCamera camera, bool applyAlternativeLook)
    {
        ApplyLooks(rig);
        // Goes over the own look and leaves AlternativeLook and its signal alone, so a portrait
        // doesn't change what the drifter wears.
        if (applyAlternativeLook) AlternativeLook?.Apply(rig, camera);
    }

    public void ApplyAlternativeLook(DrifterLookProperties look, DrifterRig rig)
    {
        // Returns the rig to the own look first, so that the new look isn't laid over the former
        // one. A replacement thus raises OnLookUpdated twice, the first time with AlternativeLook
        // null.
        UndoAlternativeLook(AlternativeLook, rig);
        AlternativeLook = look;
        look.Apply(rig, DrifterLookCamera.Main);
        OnLookUpdated.Raise();
    }

    public void UndoAlternativeLook(DrifterLookProperties? look, DrifterRig rig)
    {
        // Only the look now worn can be taken off: if a second has replaced the first, undoing the
        // first changes nothing.
        if (look is null || look != AlternativeLook) return;
        AlternativeLook = null;
        ApplyLooks(rig);
        OnLookUpdated.Raise();
    }

    public void OnAgentKilled()
    {
        // The base compares this body with Actor, so it must be told before Agent is cleared; a
        // null would leave Actor set.
        OnActorKilled(Agent);
        Agent = null;
    }

    public override PersistentDataBase GetPersistentData() => new PersistentData(this);

    /// <summary>
    /// Goes by id, so a descriptor rebuilt from a save equals the one it was saved from.
    /// </summary>
    public override bool Equals(object? obj) => obj is AgentDescriptor other && other.UniqueID == UniqueID;

    public override int GetHashCode() => UniqueID;

    protected override ActorBehaviour SpawnActor(Community community, Vector3 position)
    {
        // With a body already there, the given community and position are ignored.
        if (Agent.Exists()) return Agent;
        // Assigned before the body's Spawn runs, so code reached from there finds Agent set; Actor
        // follows only when this method has returned.
        Agent = CreateBody(position);
        Agent.Spawn(this, community);
        return Agent;
    }

    protected override ActorBehaviour? RestoreActor(Community community, object persistentData)
    {
        if (persistentData is not AgentPersistentData record)
        {
            Log.Error($"A drifter can't be restored from a {persistentData.GetType().Name}.");
            return null;
        }
        if (Agent.Exists()) return Agent;
        Agent = CreateBody(record.Position);
        Agent.RestoreSpawn(this, community, record);
        return Agent;
    }

    /// <summary>What nobody has been yet, as long as there is any such: a crew of three roofers looks like a mistake.</summary>
    static DrifterAttributesEffect Draw(IReadOnlyList<DrifterAttributesEffect> backgrounds)
    {
        var known = ReturnAll().OfType<AgentDescriptor>().ToList();
        // Past and present are pooled: if somebody was A and is now B, a list of A, B and C leaves
        // only C. Except also drops duplicates, so an entry listed twice has better odds only in
        // the fallback to the full list.
        var left = backgrounds.Except(known.Select(one => one.PastBackground)).Except(known.Select(one => one.PresentBackground));
        return left.ToList().TryGetRandom(out var unheardOf) ? unheardOf! : backgrounds.GetRandom();
    }

    Agent CreateBody(Vector3 position) =>
        Properties.Prefab.Instantiate(position, Quaternion.Identity, GameManager.AgentManager!.AgentParent);
}

/*
 * Listens for finished work and turns it into experience for the drifter and the town. Initialize
 * subscribes OnWorkDone, ReturnExperience picks the amount from the properties, and
 * IncreaseExperience scales it by mood and pays both sides. IncreaseCommunityExperience then
 * exchanges the town's total for research points. The static members read the current Instance and
 * fall back to 0 while there is none.
 */
using static WrackleGame.DrifterAttributes;

namespace WrackleGame;

/// <summary>Turns work into experience. The town gains what its drifters gain, and has its research points from that.</summary>
public sealed class ExpertiseManager : SceneBehaviour
{
    /// <summary>
    /// A type listed here also needs an arm in ReturnExperience; without one its events arrive but
    /// earn nothing.
    /// </summary>
    static readonly GameEventType[] Work =
    [
        GameEventType.AgentActionRecipeProduced, GameEventType.AgentActionSalvagedSalvagerItem,
        GameEventType.AgentActionSalvagedLandmarkItem, GameEventType.AgentActionSalvagedMarkerItem,
        GameEventType.AgentActionCompositionAdded, GameEventType.AgentActionCompositionRemoved,
        GameEventType.AgentActionItemHauled, GameEventType.AgentActionResearched, GameEventType.AgentActionGeneratedEnergy,
    ];

    [Authored(Default = "expertise")] ExpertiseProperties _properties = null!;

    /// <summary>
    /// A running total that research points don't reduce. What is unspent is its distance from
    /// _previousResearchPointThreshold.
    /// </summary>
    float _experience;
    int _researchPoints;
    /// <summary>
    /// The total at which the last research point was paid for. It goes below zero when unspent
    /// experience is set while the total is still 0.
    /// </summary>
    float _previousResearchPointThreshold;

    [OnlyAlive] public static ExpertiseManager? Instance => GameManager.ExpertiseManager;

    /// <summary>The town's, since the game scene began.</summary>
    public static float Experience => Instance?._experience ?? 0;

    public static int ResearchPoints => Instance?._researchPoints ?? 0;

    /// <summary>What the town has gathered towards its next research point. Only this much of its experience is saved.</summary>
    public static float UnspentExperience
    {
        get => Experience - (Instance?._previousResearchPointThreshold ?? 0);
        // Moves the threshold and leaves the total alone: with a total of 0, setting 120 puts the
        // threshold at -120, and the getter gives 120 again. A value above the current requirement
        // is cut down to it, and the point itself then comes with the next gain.
        set
        {
            if (Instance is { } own)
                own._previousResearchPointThreshold = Experience - Math.Clamp(value, 0, own.ResearchPointRequirement);
            GameEventDispatcher.Dispatch(GameEventType.CommunityExperienceUpdated);
        }
    }

    /// <summary>From 0 to 1.</summary>
    public static float ResearchPointProgress => Instance is { } own ? UnspentExperience / own.ResearchPointRequirement : 0;

    float ResearchPointRequirement => _properties.ReturnCommunityLevelRequirement(_researchPoints);

    public static float ReturnDrifterLevelRequirement(int level) =>
        Instance?._properties.ReturnDrifterLevelRequirement(level) ?? 0;

    /// <summary>
    /// Work events reach this manager once this has run; IncreaseExperience can be called directly
    /// without it.
    /// </summary>
    public void Initialize()
    {
        foreach (var work in Work) GameEventDispatcher.AddListener(work, OnWorkDone);
    }

    public void IncreaseExperience(Agent agent, float experience, bool applyMoraleEffect = true)
    {
        // Scaled before it is shared out, so mood affects the town as well: 10 at a multiplier of
        // 1.5 gives 15 to the drifter and 15 to the town.
        if (applyMoraleEffect && agent.Morale.TryReturnCurrentCategory(out var mood)) experience *= mood.ExperienceMultiplier;
        agent.Attributes.AddTotalExperience(experience, addResearchPoints: false);
        IncreaseCommunityExperience(experience);
    }

    public void IncreaseCommunityExperience(float experience)
    {
        _experience += experience;
        var before = _researchPoints;
        // One gain can pay for several points, each dearer than the last. With requirements of
        // 300, 400 and 500, a gain of 750 from nothing moves the threshold to 300, then 700, and
        // leaves 2 points and 50 unspent. Reaching a requirement exactly earns no point yet.
        for (; _previousResearchPointThreshold + ResearchPointRequirement < _experience; _researchPoints++)
            _previousResearchPointThreshold += ResearchPointRequirement;
        // Hands over the newly earned points, not the whole count.
        if (_researchPoints > before) Community.PlayerCommunity?.Research?.AddResearchPoints(_researchPoints - before);
        GameEventDispatcher.Dispatch(GameEventType.CommunityExperienceUpdated);
    }

    /// <summary>
    /// Null means that the event earns nothing and stops here; an amount of 0 still goes on and
    /// dispatches the update.
    /// </summary>
    void OnWorkDone(GameEvent? gameEvent)
    {
        if (gameEvent is AgentActionEvent work && ReturnExperience(work) is { } experience)
            IncreaseExperience(work.Agent, experience);
    }

    /// <summary>
    /// Matches the event type together with the event's class, because recipe and salvage amounts
    /// need the data that the class carries. A known type with another class falls through to null.
    /// </summary>
    float? ReturnExperience(AgentActionEvent work) => (work.EventType, work) switch
    {
        (GameEventType.AgentActionRecipeProduced, AgentActionRecipeEvent made) =>
            _properties.ReturnProductionExperience(made.Recipe),
        (GameEventType.AgentActionSalvagedSalvagerItem, AgentActionItemPropertiesEvent taken) =>
            ForSalvage(taken, isFromBoat: false),
        (GameEventType.AgentActionSalvagedMarkerItem, AgentActionItemPropertiesEvent taken) =>
            ForSalvage(taken, isFromBoat: true),
        (GameEventType.AgentActionSalvagedLandmarkItem, _) => _properties.SalvageExperience,
        (GameEventType.AgentActionCompositionAdded or GameEventType.AgentActionCompositionRemoved, _) =>
            _properties.ConstructionExperience,
        (GameEventType.AgentActionItemHauled, _) => _properties.HaulExperience,
        (GameEventType.AgentActionResearched, _) => _properties.ResearchExperience,
        (GameEventType.AgentActionGeneratedEnergy, _) => _properties.EnergyGeneratedExperience,
        _ => null,
    };

    /// <summary>
    /// The attribute separates flat salvage pay from fish, which are looked up by kind. The boat
    /// flag matters for fish alone, and an attribute without an arm throws.
    /// </summary>
    float ForSalvage(AgentActionItemPropertiesEvent taken, bool isFromBoat) => taken.AttributeType switch
    {
        AttributeType.Salvaging => _properties.SalvageExperience,
        AttributeType.Fishing => _properties.ReturnFishingExperience(taken.ItemProperties, isFromBoat),
        _ => throw new NotSupportedException($"Salvaging doesn't train {taken.AttributeType}."),
    };
}

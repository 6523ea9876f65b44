/*
 * Keeps a fixed row of beds and the link from each sleeper back to the house. Initialize sizes the
 * row, then Finish lists the house with its community and starts listening for agents who come or
 * go and for houses torn down. Those events lead to TryFillCapacity, which walks the community and
 * gives free beds to agents without a house. Beds change hands through TryGiveBed and RemoveAgent,
 * which update the array and the agent together. A save stores the row in bed order and puts it
 * back through TryGiveBed.
 */
namespace WrackleGame;

public sealed class HouseProperties : Asset
{
    [Authored] int _capacity = 5;

    public int Capacity => _capacity;
}

/// <summary>Beds. It fills them with the homeless by itself, and never takes anybody from another house.</summary>
public sealed class House : BuildableExtendableBase, IPersistentReference
{
    [Authored] HouseProperties _properties = null!;

    /// <summary>
    /// The index is the bed's number, which saves rely on. Until Initialize has run the row is
    /// empty, so the house has no capacity and takes nobody.
    /// </summary>
    Agent?[] _inhabitants = [];

    public HouseProperties Properties => _properties;

    /// <summary>By bed; none where it is free.</summary>
    public IReadOnlyList<Agent?> Inhabitants => _inhabitants;

    /// <summary>
    /// Counts by Exists and not by length, so free beds are left out: two sleepers in five beds
    /// give 2.
    /// </summary>
    public int InhabitantCount => _inhabitants.Count(agent => agent.Exists());
    /// <summary>Its people keep their beds, but sleep on deck meanwhile.</summary>
    public bool IsSwitchedOff => !Active && Buildable.BuildPhase == BuildPhase.Finished;
    public bool HasCapacity => InhabitantCount < _inhabitants.Length;
    public Rejuvenator? Rejuvenator => Get<Rejuvenator>();
    public int PersistentIndex { get; set; } = -1;

    /// <summary>The house itself moved somebody in or out.</summary>
    public Signal InhabitantsUpdated { get; } = new();

    protected override void OnDestroyed() => StopListening();

    public override void Initialize(Buildable buildable, bool restored = false)
    {
        base.Initialize(buildable, restored);
        // Every bed starts out free, so this has to come before anybody is given one.
        _inhabitants = new Agent?[_properties.Capacity];
    }

    public override void Finish(bool restored = false)
    {
        GameEvent.Dispatch(GameEventType.HouseFinished);
        Buildable.Community.AddHouse(this);
        // Taking the handlers off first keeps a second Finish from leaving each of them registered
        // twice.
        StopListening();
        GameEventDispatcher.AddListener(GameEventType.AgentAddedToPlayerCommunity, OnAgentAdded);
        GameEventDispatcher.AddListener(GameEventType.AgentRemovedFromPlayerCommunity, OnAgentRemoved);
        GameEventDispatcher.AddListener(GameEventType.HouseDeconstructed, TryFillCapacity);
        TryFillCapacity();
    }

    // Those who became homeless while it was switched off.
    public override void Activate()
    {
        base.Activate();
        // A house that Finish has not listed yet is not filled here; Finish does that itself once
        // it has added it.
        if (Buildable.Community.ReturnHouseList().Contains(this)) TryFillCapacity();
        AnnounceBeds();
    }

    public override void Deactivate()
    {
        base.Deactivate();
        AnnounceBeds();
    }

    public override void Shutdown()
    {
        // Sets the flag without going through Deactivate, so no change of beds is announced.
        Active = false;
        StopListening();
    }

    public override void Remove()
    {
        // Has to come first: it takes off the handler for HouseDeconstructed, so the event sent
        // below does not make this house fill itself again. The beds are emptied before that
        // event, so other houses that hear it can take in these people.
        Shutdown();
        foreach (var agent in _inhabitants)
            if (agent.Exists()) RemoveAgent(agent);
        InhabitantsUpdated.Raise();
        GameEvent.Dispatch(GameEventType.HouseDeconstructed);
        // One that was never finished was never listed.
        if (Buildable.Community.ReturnHouseList().Contains(this)) Buildable.Community.RemoveHouse(this);
    }

    public override IBuildableExtendablePersistentData ReturnPersistentData() => new HousePersistentData(this);

    public bool ReturnIsInhabitant(Agent agent) => _inhabitants.Contains(agent);

    /// <summary>
    /// Takes the first free bed. In a full house FindIndex gives -1, which TryGiveBed turns down
    /// with false. The agent must have left any former house beforehand, since only this house's
    /// row is touched.
    /// </summary>
    public bool AddAgent(Agent agent) => TryGiveBed(Array.FindIndex(_inhabitants, sleeper => !sleeper.Exists()), agent);

    public bool RemoveAgent(Agent agent)
    {
        // The bed is set to null and the others do not move up, so everybody else keeps their
        // number. False means that the agent did not sleep here.
        var bed = Array.IndexOf(_inhabitants, agent);
        if (bed < 0) return false;
        _inhabitants[bed] = null;
        agent.SetHouse(null);
        return true;
    }

    /// <summary>
    /// Checks only that the bed's number is in range, not that the bed is free; AddAgent looks for
    /// a free one before it calls.
    /// </summary>
    internal bool TryGiveBed(int bed, Agent agent)
    {
        if (!_inhabitants.IsValidIndex(bed)) return false;
        _inhabitants[bed] = agent;
        agent.SetHouse(this);
        return true;
    }

    /// <summary>
    /// The unused parameter lets this serve directly as an event handler. With five beds, three of
    /// them taken, and four homeless, two move in, two calls to AddAgent return false, and the
    /// signal is raised once.
    /// </summary>
    public void TryFillCapacity(GameEvent? gameEvent = null)
    {
        if (!IsEnabled()) return;
        var hasChanged = false;
        foreach (var agent in Buildable.Community.Agents)
            hasChanged |= !agent.ReservedHouse.Exists() && AddAgent(agent);
        if (hasChanged) InhabitantsUpdated.Raise();
    }

    void AnnounceBeds()
    {
        // Nobody has moved, but what their house offers has changed, so each sleeper is announced
        // as if it had.
        Buildable.Community.UpdateHouses();
        foreach (var agent in _inhabitants)
            if (agent.Exists()) AgentEvent.Dispatch(GameEventType.AgentHouseUpdated, agent);
    }

    // A save says itself who sleeps where.
    void OnAgentAdded(GameEvent? gameEvent)
    {
        if (!LoadingScreen.IsLoading) TryFillCapacity();
    }

    void OnAgentRemoved(GameEvent? gameEvent)
    {
        // The pattern also matches null, so Exists does the real check. Only when the agent had a
        // bed here is there one to hand on.
        if ((gameEvent as AgentEvent)?.Agent is var agent && agent.Exists() && RemoveAgent(agent)) TryFillCapacity();
    }

    void StopListening()
    {
        // Must match the list in Finish. It may run with nothing registered, as Finish, Shutdown
        // and OnDestroyed all call it.
        GameEventDispatcher.RemoveListener(GameEventType.AgentAddedToPlayerCommunity, OnAgentAdded);
        GameEventDispatcher.RemoveListener(GameEventType.AgentRemovedFromPlayerCommunity, OnAgentRemoved);
        GameEventDispatcher.RemoveListener(GameEventType.HouseDeconstructed, TryFillCapacity);
    }
}

/// <summary>
/// One entry for each bed, with null for a free one, so that the position alone tells the bed. If
/// six beds were saved and the capacity is now five, the entry at index 5 is turned down by
/// TryGiveBed and that agent gets no bed from it.
/// </summary>
[Serializable]
public sealed class HousePersistentData(House house) : BuildableExtendablePersistentData<House>(house)
{
    public PersistentReference<Agent>.Reference?[] Inhabitants =
        [.. house.Inhabitants.Select(agent => (PersistentReference<Agent>.Reference?)agent)];

    public override void RestoreReferences()
    {
        for (var bed = 0; bed < Inhabitants.Length; bed++)
            if (Inhabitants[bed].TryReturn(out var agent)) Instance.OrNull()?.TryGiveBed(bed, agent);
    }
}

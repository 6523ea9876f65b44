/*
 * Keeps the lists of those who live in a community and of their dwellings, and announces changes
 * to them. Adding or removing alters the list first and then raises a signal or dispatches a game
 * event, so listeners already find the new state. When the player's community loses its last
 * drifter the game ends, at once or, during loading, when the game starts. Gulls leave through
 * TakeOut, whether they join another community in AddBird or go back to sea in RemoveBird.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The drifters and gulls of a community, and their homes.</summary>
public sealed partial class Community
{
    /// <summary>
    /// RemoveAgent leaves this alone, so a duty stays open to later arrivals even when the drifter
    /// who brought it has gone.
    /// </summary>
    readonly List<AssignmentSetting> _assignmentsToEnable = [];
    readonly List<House> _houses = [];
    /// <summary>
    /// A position in Agents that is not adjusted when drifters leave; the modulo in CycleAgents
    /// brings it back into range.
    /// </summary>
    int _cycledAgentIndex;

    /// <summary>In the order of joining.</summary>
    public List<Agent> Agents { get; } = [];
    public List<Bird> Birds { get; } = [];
    public List<BirdHouse> BirdHouses { get; } = [];
    public List<Rejuvenator> Rejuvenators { get; } = [];

    public void AddAgent(Agent agent, bool showNotification)
    {
        if (!Agents.AddUnique(agent))
        {
            Log.Warning($"Tried adding agent {agent.Name} to the community but he/she was already a part.", agent);
            return;
        }
        agent.JoinCommunity(this);
        // Needs the newcomer in Agents already, since the duties collected so far are handed to
        // the members of that list, the newcomer included.
        EnableAssignments(agent);
        AgentsUpdatedEvent.Raise();
        foreach (var link in agent.GetAllInChildren<SelectionLink>())
            link.SetObjectToSelect(agent.SceneObject, ObjectType.CommunityMember, changeInitialObject: true);
        if (showNotification)
            NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.DrifterJoinedNotification, agent.SceneObject,
                ObjectType.CommunityMember);
        if (IsPlayerCommunity()) AgentEvent.Dispatch(GameEventType.AgentAddedToPlayerCommunity, agent);
    }

    /// <summary>Some duties are open to everybody from the day on which one drifter brings them along.</summary>
    public void EnableAssignments(Agent agent)
    {
        foreach (var duty in agent.Assignments)
            if (duty.Enabled && duty.TryReturnSettings(out var setting) && setting.AppliesEnabledToAllAgents)
                _assignmentsToEnable.AddUnique(setting);
        foreach (var setting in _assignmentsToEnable)
            foreach (var member in Agents)
                member.EnableAssignment(setting.Type);
    }

    public void RemoveAgent(Agent agent)
    {
        if (!Agents.Remove(agent)) return;
        // Reads the field and not Manager, which would create a project manager just to cancel
        // something.
        _projectManager.OrNull()?.CancelAssignProject(agent);
        agent.Community = null;
        if (!IsPlayerCommunity()) return;

        foreach (var project in Projects) project.UnassignAgent(agent);
        // When the last drifter goes, the game over takes the place of the removal event; the
        // signal below is raised either way.
        if (!TryTriggerGameOver()) AgentEvent.Dispatch(GameEventType.AgentRemovedFromPlayerCommunity, agent);
        AgentsUpdatedEvent.Raise();
    }

    public void TriggerAgentUpdatedEvents() => AgentsUpdatedEvent.Raise();

    /// <summary>
    /// True means that the community has nobody left, even if the ending itself still waits for the
    /// game to start.
    /// </summary>
    public bool TryTriggerGameOver()
    {
        if (!IsPlayerCommunity() || Agents.Count > 0) return false;
        if (LoadingScreen.IsLoading) GameEventDispatcher.AddListener(GameEventType.GameStart, TryTriggerGameOverOnGameStart);
        else StoryManager.EndGame();
        return true;
    }

    public void AddBird(Bird bird, bool showNotification)
    {
        if (!Birds.AddUnique(bird))
        {
            Log.Warning($"Tried adding bird {bird.Name} to the community but he/she was already a part.", bird);
            return;
        }
        // A gull that changes communities must not be sent to a third one on its way.
        if (bird.Community is { } former && former != this && former.TakeOut(bird)) former.BirdsUpdatedEvent.Raise();
        // TakeOut does not reset this, so it must be set after the former community has let go of
        // the bird.
        bird.Community = this;
        if (showNotification && IsPlayerCommunity())
            NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.SeagullJoinedNotification, bird.SceneObject,
                ObjectType.Bird);
        BirdEvent.Dispatch(GameEventType.BirdAddedToCommunity, bird);
        BirdsUpdatedEvent.Raise();
    }

    /// <summary>The gull goes back to one of the flocks out at sea.</summary>
    public void RemoveBird(Bird bird)
    {
        if (!TakeOut(bird)) return;
        // The bird is out of the list but its Community still points here; an AddBird that follows
        // finds nothing to take out and so announces no second removal.
        if (ReturnRandomCommunity() is { } flock) bird.JoinCommunity(flock, true, false);
        BirdsUpdatedEvent.Raise();
    }

    public int ReturnHumanAgentCount() => Agents.Count;

    /// <summary>
    /// Searches from the end, so of several equal descriptors the drifter who joined last is
    /// returned.
    /// </summary>
    public bool TryReturnAgent([NotNullWhen(true)] out Agent? agent, AgentDescriptor agentDescriptor) =>
        (agent = Agents.FindLast(member => member.Descriptor.Equals(agentDescriptor))).Exists();

    public bool HasActor(ActorDescriptor actorDescriptor) =>
        Agents.Exists(member => member.Descriptor.UniqueID == actorDescriptor.UniqueID);

    public bool HasActor(ActorProfile? actorProfile) =>
        actorProfile is not null && Agents.Exists(member => member.Descriptor.ActorProfile == actorProfile);

    /// <summary>
    /// Takes the first in the order of joining whose priority is anything but None, not the one
    /// with the highest priority.
    /// </summary>
    public bool ReturnAgentWithAssigmentType(AssignmentType assignmentType, [NotNullWhen(true)] out Agent? agent) =>
        (agent = Agents.Find(member => member.GetPriority(assignmentType) != AssignmentPriority.None)).Exists();

    /// <summary>A town is as happy as its unhappiest drifter.</summary>
    public bool TryReturnCommunityMoraleCategory([NotNullWhen(true)] out MoraleCategory? category)
    {
        category = null;
        // A lower index is an unhappier category: drifters at 3, 1 and 2 give the category of 1.
        // Those without a category are passed over, and if nobody has one the result is false.
        var lowest = int.MaxValue;
        foreach (var agent in Agents)
            if (agent.Morale.TryReturnCurrentCategory(out var own, out var index) && index < lowest)
                (category, lowest) = (own, index);
        return category is not null;
    }

    /// <summary>Selects the next or the previous drifter and follows it with the camera.</summary>
    public void CycleAgents(bool forward)
    {
        var count = Agents.Count;
        if (count == 0) return;
        // Going back adds count - 1 instead of subtracting 1, which keeps the sum from turning
        // negative: with 4 drifters, back from 0 gives (0 + 3) % 4 = 3, and forward from 3 gives
        // 0.
        _cycledAgentIndex = (_cycledAgentIndex + (forward ? 1 : count - 1)) % count;
        var drifter = Agents[_cycledAgentIndex].SceneObject;
        Selector.Select(drifter, ObjectType.CommunityMember, playSelectionSound: true);
        CameraController.Instance?.Lock(drifter, 0);
    }

    public void AddHouse(House house)
    {
        if (_houses.AddUnique(house)) HouseUpdateEvent.Raise();
    }

    public void RemoveHouse(House house)
    {
        if (_houses.Remove(house)) HouseUpdateEvent.Raise();
        else Log.Error("Could not delete a house since it didn't exist", house);
    }

    /// <summary>
    /// Hands out the live list, not a copy; calling AddHouse or RemoveHouse while looping over it
    /// would break the loop.
    /// </summary>
    public List<House> ReturnHouseList() => _houses;

    /// <summary>
    /// Houses that are switched off or parked add nothing: capacities of 2, 4 and a switched-off 3
    /// make 6.
    /// </summary>
    public int ReturnMaximumAgentCapacity() => _houses
        .Where(house => !house.IsSwitchedOff && !SingleConstructionPreviewStrategy.IsParked(house.Buildable))
        .Sum(house => house.Properties.Capacity);

    /// <summary>One was switched on or off, or the architect has taken it away or put it down.</summary>
    public void UpdateHouses() => HouseUpdateEvent.Raise();

    public void AddRejuvenator(Rejuvenator rejuvenator)
    {
        if (!Rejuvenators.AddUnique(rejuvenator)) Log.Error("Already tracking this rejuvenator.", rejuvenator);
    }

    public void RemoveRejuvenator(Rejuvenator rejuvenator)
    {
        if (!Rejuvenators.Remove(rejuvenator)) Log.Error("Not tracking this rejuvenator.", rejuvenator);
    }

    /// <summary>
    /// Raises no signal, unlike removal; BirdhouseFinished does so separately.
    /// </summary>
    public void AddBirdhouse(BirdHouse house)
    {
        if (!BirdHouses.AddUnique(house)) Log.Error("Already tracking this birdhouse.", house);
    }

    public void RemoveBirdhouse(BirdHouse house)
    {
        if (BirdHouses.Remove(house)) BirdhousesUpdatedEvent.Raise();
        else Log.Error("Not tracking this birdhouse.", house);
    }

    public void UpdateBirdhouses() => BirdhousesUpdatedEvent.Raise();

    public void BirdhouseFinished() => BirdhousesUpdatedEvent.Raise();

    /// <summary>
    /// Leaves BirdsUpdatedEvent to the caller, who raises it once its own changes are complete.
    /// </summary>
    bool TakeOut(Bird bird)
    {
        if (!Birds.Remove(bird)) return false;
        BirdEvent.Dispatch(GameEventType.BirdRemovedFromCommunity, bird);
        return true;
    }

    void TryTriggerGameOverOnGameStart(GameEvent? gameEvent)
    {
        // Comes before the new check, because that check adds the listener again if loading is
        // still under way. The check itself is repeated since drifters may have joined in the
        // meantime.
        GameEventDispatcher.RemoveListener(GameEventType.GameStart, TryTriggerGameOverOnGameStart);
        TryTriggerGameOver();
    }
}

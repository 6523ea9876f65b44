using System.Collections;

namespace WrackleGame;

/// <summary>A drifter's body in a save. Who it is stands in the list of descriptors, which is restored first.</summary>
[Serializable]
public sealed class AgentPersistentData : PersistentReference<Agent>
{
    public enum ParentType { None = 0, Construction = 1, Boat = 2, Landmark = 3 }

    [Serializable]
    public sealed class Duty(Assignment duty)
    {
        public AssignmentType Type = duty.Type;
        public bool Enabled = duty.Enabled;
        public AssignmentPriority Priority = duty.Priority;
    }

    public VitalsPersistentData Vitals;
    public Vector3 Position;
    public ParentType Parent;
    public int ParentIndex;
    public InventoryPersistentData? Inventory;
    public List<Duty>? Assignments;
    public bool IsCaptain;
    public bool SalvageLocked;
    public DrifterRigPersistentData? DrifterRig;
    public DrifterAttributes.PersistentData? DrifterAttributes;
    public Morale.PersistentData? Morale;
    public ushort AgentDescriptorID;
    /// <summary>0 before a drifter could be without any duty.</summary>
    public int Version = 1;

    // The identity, in saves without a list of descriptors.
    public string? Name;
    public int VoicePackIndex = -1;
    public float VoicePitch = -1;
    public EGender Gender;
    public int LookProperties = -1;
    public int PastBackground = -1;
    public int PresentBackground = -1;

    public AgentPersistentData(Agent agent) : base(agent)
    {
        Vitals = new(agent.Vitals);
        Position = agent.Transform.Position;
        Parent = agent.ReturnNavigator().Terrain switch
        {
            Navigator.TerrainType.VessaNavMesh => ParentType.Landmark,
            Navigator.TerrainType.Construction => ParentType.Construction,
            _ => agent.Boat.Exists() ? ParentType.Boat : ParentType.None,
        };
        if (Parent == ParentType.Boat)
            (ParentIndex, IsCaptain) = (agent.Boat!.PersistentIndex, ReferenceEquals(agent.Boat.Captain, agent));
        Inventory = new(agent.Inventory);
        // Copies: the player may change duties while the save is being written.
        Assignments = [.. agent.Assignments.Select(duty => new Duty(duty))];
        SalvageLocked = agent.SalvageLock;
        DrifterRig = new(agent);
        DrifterAttributes = new(agent.Attributes);
        Morale = new(agent.Morale);
        AgentDescriptorID = agent.Descriptor.UniqueID;
    }

    /// <summary>Without a community the drifter is one who waits for rescue.</summary>
    public void Restore(Community? community)
    {
        if (!PersistenceManager.IsOnEarth(Position)) throw new PersistenceException("A drifter of the save lies nowhere");
        Restore();
        community ??= Community.ReturnRandomCommunity()!;
        // Somebody whose own is lost may have been given the number of another.
        if (!ActorDescriptor.TryGet<AgentDescriptor>(out var descriptor, AgentDescriptorID) || descriptor.Agent.Exists())
            descriptor = AgentDescriptor.Restore(this);
        var agent = Instance = descriptor.Restore<Agent>(community, this)!;
        Vitals.Restore(agent.Vitals);
        Inventory?.Restore(agent.Inventory);
        RestoreDuties(agent);
        agent.SalvageLock = SalvageLocked;
        DrifterAttributes?.Restore(agent.Attributes);
        Morale?.Restore(agent.Morale);
    }

    public void RestoreReferences()
    {
        if (Instance.OrNull() is not { } agent) return;
        switch (Parent)
        {
            case ParentType.Landmark:
                agent.Transform.Position = Position;
                agent.Navigator.UpdateTerrain(Navigator.TerrainType.VessaNavMesh, false);
                break;
            case ParentType.Boat:
                if (PersistentReference<Boat>.TryReturnReference(ParentIndex, out var boat))
                    agent.StartRoutine(Board(agent, boat));
                else Log.Warning("Unable to set boat as agent parent, invalid persistent index!", agent);
                break;
            case ParentType.Construction when agent.InPlayerCommunity():
                // Where it stood, if that is a deck: at the nearest door a loaded crew would stand inside each other.
                if (!agent.Navigator.TryAttachToDeckUnderfoot()) agent.AttachToNearestConstruction();
                break;
        }
        Vitals.RestoreReferences(agent.Vitals);
    }

    // In an old record, none at all may mean that they weren't known yet: the drifter keeps a newcomer's.
    void RestoreDuties(Agent agent)
    {
        var isKnown = Version > 0 || Assignments?.Exists(duty => duty.Priority != AssignmentPriority.None) == true;
        if (Assignments is null || !isKnown) return;
        foreach (var duty in Assignments) agent.SetAssignmentEnabled(duty.Type, duty.Enabled, duty.Priority);
        // A duty that was opened to all stays open to newcomers, also when the drifter who brought it is dead.
        agent.Community!.EnableAssignments(agent);
    }

    IEnumerator Board(Agent agent, Boat boat)
    {
        yield return Wait.EndOfFrame;
        if (IsCaptain)
        {
            agent.UpdateActivity(Activity.Moving);
            boat.BoardCaptain(agent);
            yield break;
        }
        // After the captain.
        yield return null;
        if (boat.ReservePassage(agent)) boat.BoardPassenger(agent);
    }
}

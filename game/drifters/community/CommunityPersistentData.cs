/*
 * Turns a community into a serializable record and back, each way in two passes. The constructor
 * copies the contents into lists of smaller records, and PopulateReferences then lets the projects
 * record their links once all communities have records. On loading, Restore makes a new community
 * and fills it, and RestoreReferences later links the objects and queues the projects. The second
 * pass works on the instance that the first one made, so Restore must have run before it.
 */
namespace WrackleGame;

/// <summary>A community in a save, with all that stands, lives and waits in it.</summary>
[Serializable]
public sealed class CommunityPersistentData
{
    public string Name;
    public Community.Type Type;
    public List<BuildablePersistentData>? Buildables;
    public List<AgentPersistentData>? Agents;
    public List<BirdPersistentData>? Birds;
    public List<ProjectPersistentData>? Projects;
    public List<MarkerPersistentData>? Markers;
    /// <summary>
    /// Indices as GetIndex gives them; on loading, those that no longer lead to a definition are
    /// dropped by ReturnKinds.
    /// </summary>
    public List<int>? FoundItemPropertyIndices, StockedItemPropertyIndices;
    public Dictionary<AssignmentType, AssignmentPriority>? AssignmentPriorityTemplates;
    public CommunityResearchPersistentdata? ResearchData;

    /// <summary>Buildings that the architect has lifted or stored; they are among the others too.</summary>
    public PersistentReference<Buildable>.Reference[]? ParkedBuildables;

    /// <summary>For each definition the names of the walkways and masts that were picked up.</summary>
    public Dictionary<int, string?[]>? LiftedPieces;

    /// <summary>Saves of 1.0 know only their number.</summary>
    public Dictionary<int, int>? StoredBuildables, StoredDecorations;

    /// <summary>
    /// Set by Restore and not saved; RestoreReferences and RestorePieces work on it.
    /// </summary>
    [NonSerialized] Community _instance = null!;

    // The order is a rule: objects get their numbers in it.
    public CommunityPersistentData(Community community)
    {
        Name = community.Name;
        Type = community.CommunityType;
        // These belong to the agent manager and not to the community, so each record made while
        // the manager exists carries a copy of the same table.
        if (GameManager.AgentManager is { } agents) AssignmentPriorityTemplates = new(agents.AssignmentPriorityTemplates);
        Buildables = [.. community.Buildables.Where(Alive.Exists).Select(buildable => new BuildablePersistentData(buildable))];
        ParkedBuildables = [.. community.Buildables.Where(SingleConstructionPreviewStrategy.IsParked)
            .Select(parked => new PersistentReference<Buildable>.Reference(parked))];
        LiftedPieces = community.LiftedPieces.ToDictionary(lifted => lifted.Key.GetIndex(), lifted => lifted.Value.ToArray());
        // For other communities these lists stay null, not empty, which is why Restore asks for
        // null before using them.
        if (community.IsPlayerCommunity())
        {
            StockedItemPropertyIndices = [.. community.Inventory.StockedKinds.Select(kind => kind.GetIndex())];
            Agents = [.. community.Agents.Select(agent => new AgentPersistentData(agent))];
            Birds = [];
            foreach (var bird in community.Birds)
                if (BirdPersistentData.TryPersist(bird, out var record)) Birds.Add(record);
        }
        Markers = [.. community.Markers.Select(marker => new MarkerPersistentData(marker))];
        Projects = [.. community.Projects.Select(project => new ProjectPersistentData(project))];
        // Waits until the records of both buildables and markers exist. The projects' references
        // wait longer still, for PopulateReferences.
        foreach (var buildable in Buildables) buildable.PopulateReferences();
        foreach (var marker in Markers) marker.PopulateReferences();
        FoundItemPropertyIndices = [.. community.FoundItems.Select(kind => kind.GetIndex())];
        // Null outside the player's community, although the property is declared as not nullable.
        if (community.Research is { } research) ResearchData = new(research);
    }

    /// <summary>After every community's record was made.</summary>
    public void PopulateReferences() => Projects?.ForEach(project => project.PopulateReferences());

    public void Restore()
    {
        // The constructor also enters the community in the register, so the order in which records
        // are restored becomes the order of Community.Communities.
        _instance = new(Name, Type);
        foreach (var kind in ReturnKinds(FoundItemPropertyIndices)) _instance.FoundItems.Add(kind);
        foreach (var kind in ReturnKinds(StockedItemPropertyIndices)) _instance.Inventory?.RestoreStockedKind(kind);
        Buildables?.ForEach(buildable => buildable.Restore());
        RestorePieces();
        Agents?.ForEach(agent => agent.Restore(_instance));
        Birds?.ForEach(bird => bird.Restore(_instance));
        Markers?.ForEach(marker => marker.Restore());
        RestorePriorityTemplates();
        if (_instance.Research is not null) ResearchData?.Restore(_instance);
    }

    /// <summary>After every object of the game was made again.</summary>
    public void RestoreReferences()
    {
        MooringPointPersistentData.RestoreMooredBoats();
        Agents?.ForEach(agent => agent.RestoreReferences());
        // QueueProject refuses a project that is already in the list, or a global one whose
        // properties are already queued; such a record costs a warning and the rest go on.
        foreach (var record in Projects ?? [])
            if (record.TryRestore(out var project, communityProject: true) && !_instance.QueueProject(project))
                Log.Warning($"Unable to queue restored project '{project.Properties.Name}' at community!");
        Buildables?.ForEach(buildable => buildable.RestoreReferences());
        Birds?.ForEach(bird => bird.RestoreReferences());
        MooringPointPersistentData.LinkUnlinkedBoats();
        // Parked buildings were restored with the others above; this puts them back into storage.
        foreach (var parked in ParkedBuildables ?? []) parked.Restore(Store);
        Markers?.ForEach(marker => marker.RestoreReferences());
        if (_instance.Research is not null) ResearchData?.RestoreReferences(_instance);
    }

    void Store(Buildable building)
    {
        SingleConstructionPreviewStrategy.Park(building);
        SingleConstructionPreviewStrategy.Store(building, toggleCategory: true);
    }

    void RestorePieces()
    {
        // Turns a bare count into that many nameless pieces: a stored value of 3 becomes an array
        // of three nulls, and the loop below then treats both kinds of save alike.
        var counted = (StoredBuildables ?? []).Concat(StoredDecorations ?? [])
            .Select(stored => KeyValuePair.Create(stored.Key, new string?[stored.Value]));
        // Joined as a sequence and not as a dictionary, so an index may occur in several sources:
        // a count of 2 and one lifted name for the same index make three pieces.
        foreach (var (index, names) in counted.Concat(LiftedPieces ?? []))
        {
            if (!PersistenceManager.TryReturnPropertiesReference<PersistentProperties>(index, out var kind)) continue;
            foreach (var name in names)
            {
                _instance.LiftPiece(kind, name);
                // Walkways and masts are entered among the stored things as well; a piece of any
                // other kind is just lifted.
                if (kind is BuildableProperties { Prefab: var pontoon } walkway && pontoon.Get<WalkwayPonton>().Exists())
                    _instance.AddStoredBuildable(walkway, pontoon, toggleCategory: true);
                if (kind is EnergyPoleDecorationProperties mast)
                    _instance.AddStoredDecoration(mast, mast.GetDecorationPrefabWithProperties()!, toggleCategory: true);
            }
        }
    }

    void RestorePriorityTemplates()
    {
        if (GameManager.AgentManager is not { } agents) return;
        var saved = AssignmentPriorityTemplates ?? [];
        // Goes through the settings and not the saved table, so each duty gets a value: one that
        // the save doesn't know falls to Lowest instead of keeping what the manager held before.
        foreach (var setting in ProjectSettings.Instance.AssignmentSettings)
            agents.AssignmentPriorityTemplates[setting.Type] = saved.GetValueOrDefault(setting.Type, AssignmentPriority.Lowest);
    }

    /// <summary>
    /// Runs lazily while the caller loops; a missing list yields nothing.
    /// </summary>
    static IEnumerable<ItemProperties> ReturnKinds(List<int>? indices)
    {
        foreach (var index in indices ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<ItemProperties>(index, out var kind)) yield return kind;
    }
}

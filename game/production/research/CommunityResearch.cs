namespace WrackleGame;

/// <summary>The town's unspent research points, and the buildings that it was given outright.</summary>
public sealed class CommunityResearch
{
    public int ResearchPoints { get; private set; }
    public HashSet<BuildableProperties> ResearchedBuildableProperties { get; } = [];
    public bool HasPoints => ResearchPoints > 0;

    public void AddResearchPoints(int amount)
    {
        ResearchPoints += amount;
        GameEvent.Dispatch(GameEventType.ResearchPointsUpdated);
    }

    /// <summary>All or nothing.</summary>
    public bool RemoveResearchPoints(int amount)
    {
        if (ResearchPoints < amount) return false;
        AddResearchPoints(-amount);
        return true;
    }

    public bool IsResearched(ResearchUnlockable unlockable) =>
        UnlockableManager.IsUnlocked(unlockable) ||
        unlockable is BuildableProperties building && ResearchedBuildableProperties.Contains(building);

    public void UnlockBuildable(BuildableProperties properties)
    {
        ResearchedBuildableProperties.Add(properties);
        properties.Unlock();
    }
}

[Serializable]
public sealed class CommunityResearchPersistentdata(CommunityResearch research)
{
    public int[]? ResearchedBuildableIndices = PersistenceManager.ReturnPropertiesIndexArray(
        research.ResearchedBuildableProperties);
    public int ResearchPoints = research.ResearchPoints;

    public void Restore(Community community)
    {
        var restored = community.Research;
        restored.AddResearchPoints(ResearchPoints - restored.ResearchPoints);
        foreach (var index in ResearchedBuildableIndices ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<BuildableProperties>(index, out var properties))
                restored.UnlockBuildable(properties);
    }
}

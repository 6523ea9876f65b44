namespace WrackleGame;

[Serializable]
public sealed class CommunityResearchPersistentdata(CommunityResearch research)
{
    public int[]? ResearchedBuildableIndices = PersistenceManager.ReturnPropertiesIndexArray(
        research.ResearchedBuildableProperties);
    public int ResearchPoints = research.ResearchPoints;
    public CommunityResearch.Research.PersistentData[]? ResearchProgresses =
        [.. research.ResearchProgresses.Select(entry => new CommunityResearch.Research.PersistentData(entry))];
    public string? CurrentResearchGuid = research.CurrentResearch?.Guid;
    public PersistentReference<Project>.Reference? ResearchProject = research.ResearchProject;
    public float StudyTime = research.StudyTime;
    public float UnspentExperience = ExpertiseManager.UnspentExperience;

    public void Restore(Community community)
    {
        var restored = community.Research;
        foreach (var index in ResearchedBuildableIndices ?? [])
            if (PersistenceManager.TryReturnPropertiesReference<BuildableProperties>(index, out var properties))
                restored.UnlockBuildable(properties);
        // The drifters have just rejoined, and brought their levels' points a second time.
        restored.AddResearchPoints(ResearchPoints - restored.ResearchPoints);
        restored.RestoreStudyTime(StudyTime);
        if (community.IsPlayerCommunity()) ExpertiseManager.UnspentExperience = UnspentExperience;
        foreach (var entry in ResearchProgresses ?? [])
        {
            if (GameSettings.Instance!.TechTree.FindTechTreeNodeByGuid(entry.Guid, out var node))
            {
                // A node that has become cheaper since still needs its last point, or nobody would go to finish it.
                var kept = Math.Clamp(node.Cost - 1, 0, entry.Progress);
                restored.ResearchProgresses.Add(new(node, kept));
                if (kept < entry.Progress) restored.AddResearchPoints(entry.Progress - kept);
                continue;
            }
            Log.Error($"Unable to restore research entry with GUID: {entry.Guid}");
            restored.AddResearchPoints(entry.Progress);
        }
    }

    public void RestoreReferences(Community community)
    {
        community.Research.SetResearchProject(ResearchProject);
        if (GameSettings.Instance!.TechTree.FindTechTreeNodeByGuid(CurrentResearchGuid, out var node))
            community.Research.StartResearch(node);
    }
}

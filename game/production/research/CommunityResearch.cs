using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>The town's research: its unspent points, and what they are being spent on. Experience earns the points.</summary>
public sealed partial class CommunityResearch(Community community)
{
    /// <summary>A node that was begun and isn't finished.</summary>
    public sealed class Research(TechTreeNode techTreeNode, int progress = 0)
    {
        [Serializable]
        public sealed class PersistentData(Research research)
        {
            public string Guid = research.Guid;
            public int Progress = research.Progress;
        }

        public TechTreeNode TechTreeNode => techTreeNode;
        public int Cost { get; } = techTreeNode.Cost;
        public int Progress { get; set; } = progress;
        public string Guid => techTreeNode.Guid.ToString();
        public string Name => techTreeNode.Name;
        public int RemainingCost => Cost - Progress;

        public static bool TryInstantiateFromGuid(string? guid, [NotNullWhen(true)] out Research? research)
        {
            research = GameSettings.Installed is { } game && game.TechTree.FindTechTreeNodeByGuid(guid, out var node)
                ? new(node)
                : null;
            return research is not null;
        }
    }

    public int ResearchPoints { get; private set; }

    /// <summary>The buildings that the town was given outright, past the tree.</summary>
    public HashSet<BuildableProperties> ResearchedBuildableProperties { get; } = [];
    public Research? CurrentResearch { get; private set; }

    /// <summary>All research that was begun, in the order of its first start; the current one is among them.</summary>
    public List<Research> ResearchProgresses { get; } = [];
    public Project? ResearchProject { get; private set; }

    public bool HasPoints => ResearchPoints > 0;

    /// <summary>The town has points, and something to spend them on, but the player has chosen nothing.</summary>
    public bool AwaitsChoice => CurrentResearch is null && HasPoints
        && GameSettings.Instance!.TechTree.Nodes.Any(static node => node.IsResearchable());

    /// <summary>The node can be begun now. Without a station it would only lie there.</summary>
    public bool CanStartResearch(TechTreeNode node) => HasBuiltResearchStation() && node.IsResearchable();

    public int CurrentProgress => CurrentResearch?.Progress ?? 0;
    public int CurrentCost => CurrentResearch?.Cost ?? 0;

    public void AddResearchPoints(int amount)
    {
        ResearchPoints += amount;
        GameEvent.Dispatch(GameEventType.ResearchPointsUpdated);
    }

    /// <summary>Takes all of the points, or none.</summary>
    public bool RemoveResearchPoints(int amount)
    {
        if (ResearchPoints < amount) return false;
        AddResearchPoints(-amount);
        return true;
    }

    /// <summary>Makes the node the current research. What was current before keeps its progress.</summary>
    public void StartResearch(TechTreeNode node, Project? project = null)
    {
        if (!TryReturnResearch(node, out var research)) ResearchProgresses.Add(research = new(node));
        if (research == CurrentResearch) return;
        if (IsResearching()) CancelResearch();
        CurrentResearch = research;
        // The project of a node just finished lives on until its last drifter has left.
        SetResearchProject(project ?? ResearchProject ?? QueueResearchProject());
        new ResearchEvent(GameEventType.ResearchStarted, research).Dispatch();
    }

    /// <summary>Spends one point on the current research. True when nothing is left to research.</summary>
    public bool ResearchPoint()
    {
        if (CurrentResearch is not { } research) return true;
        if (!RemoveResearchPoints(1)) return false;
        research.Progress++;
        new ResearchEvent(GameEventType.ResearchProgressPointsUpdated, research).Dispatch();
        if (research.RemainingCost > 0) return false;
        FinishResearch();
        return true;
    }

    public void FinishResearch()
    {
        if (CurrentResearch is not { } research) return;
        CurrentResearch = null;
        ResearchProgresses.Remove(research);
        research.TechTreeNode.Unlock();
        NotificationHandler.AddNotification(GameSettings.Instance!.UISettings.ResearchFinishedNotification,
            new ResearchObjectOfInterest(research));
        new ResearchEvent(GameEventType.ResearchFinished, research).Dispatch();
    }

    public void CancelResearch()
    {
        if (ResearchProject is { } project) project.Stop(ProjectFlags.Cancelled);
        else Log.Warning("Research was canceled, but ResearchProject is NULL.");
        var cancelled = CurrentResearch;
        (ResearchProject, CurrentResearch) = (null, null);
        if (cancelled is not null) new ResearchEvent(GameEventType.ResearchCancelled, cancelled).Dispatch();
    }

    public bool IsResearching() => CurrentResearch is not null;

    public bool IsCurrentResearch(TechTreeNode node) => CurrentResearch?.TechTreeNode == node;

    public bool TryReturnResearch(TechTreeNode node, [NotNullWhen(true)] out Research? research) =>
        (research = ResearchProgresses.Find(entry => entry.TechTreeNode == node)) is not null;

    /// <summary>Finds the progress of the current research, or of one that was left part of the way.</summary>
    public bool TryResearchGetProgress(TechTreeNode node, out int progress)
    {
        var isUnderWay = TryReturnResearch(node, out var research)
            && (research == CurrentResearch || research is { Progress: > 0, RemainingCost: > 0 });
        progress = isUnderWay ? research!.Progress : 0;
        return isUnderWay;
    }

    public bool IsResearched(ResearchUnlockable unlockable) =>
        UnlockableManager.IsUnlocked(unlockable) ||
        unlockable is BuildableProperties building && ResearchedBuildableProperties.Contains(building);

    public void UnlockBuildable(BuildableProperties properties)
    {
        ResearchedBuildableProperties.Add(properties);
        properties.Unlock();
    }

    public void SetResearchProject(Project? project)
    {
        if (project is null) return;
        ResearchProject = project;
        project.FinishedEvent.AddOnce(OnResearchProjectFinish);
    }

    Project QueueResearchProject()
    {
        var project = new Project(ProjectSettings.Instance.ResearchProject, Construction.Townheart?.SceneObject);
        if (!community.QueueProject(project)) Log.Error("Unable to queue research project in community.");
        return project;
    }

    void OnResearchProjectFinish(Project project, bool success)
    {
        if (project == ResearchProject) ResearchProject = null;
    }
}

public sealed class ResearchEvent(GameEventType type, CommunityResearch.Research research) : GameEvent(type)
{
    public CommunityResearch.Research Research => research;
}

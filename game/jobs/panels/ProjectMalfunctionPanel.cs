namespace WrackleGame;

/// <summary>A line for each thing that holds jobs up, or else for how they go; hidden without any.</summary>
public sealed class ProjectMalfunctionPanel : Component
{
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = null!;

    /// <summary>Shows what the panel's owner has asked the jobs; he does so in every frame.</summary>
    public void Show(List<Malfunction> report)
    {
        PlaceableAlertIcon.Fill(_malfunctionIconCache, report);
        SceneObject.SetActive(report.Count > 0);
    }
}

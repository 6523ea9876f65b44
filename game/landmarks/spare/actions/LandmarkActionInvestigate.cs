namespace WrackleGame;

/// <summary>Sends a drifter to look into a landmark. The panel has no block for it.</summary>
public sealed class LandmarkActionInvestigate : LandmarkAction
{
    /// <summary>In percent.</summary>
    public int Progress { get; set; }

    public override GameEventType InteractableEventType => GameEventType.None;

    public override void InitializeUI(LandmarkPanel panel) { }

    protected override Project? ReturnProject() => ReturnProject(ProjectSettings.Instance.InvestigatePOIProperties);
}

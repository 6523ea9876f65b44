namespace WrackleGame;

/// <summary>
/// Counts the buildings that the architect lifted and hasn't set down: choosing a speed ends his mode with some still in store,
/// where nobody would see them. A click goes on with the plan.
/// </summary>
public sealed class StoredBuildingsWarningBubble : WarningBubble
{
    protected override GameEventType[] Events => [GameEventType.UIStateChanged, GameEventType.LoadingCompleted];

    public override void SelectObjectOfInterest() => GameManager.UIManager?.DisplayPanel(PanelID.ArchitectBottomBar);

    protected override void Check(GameEvent? gameEvent)
    {
        foreach (var building in Community.PlayerCommunity?.Buildables ?? [])
            SetListed(building.SceneObject, ObjectType.Buildable, SingleConstructionPreviewStrategy.IsParked(building));
    }
}

namespace WrackleGame;

/// <summary>
/// Counts what the architect lifted and hasn't set down: choosing a speed ends his mode with some still in store, where nobody
/// would see it. A click goes on with the plan.
/// </summary>
public sealed class StoredBuildingsWarningBubble : WarningBubble
{
    /// <summary>As on the architect's own bar. A pole or a walkway is missed too: others hung from it.</summary>
    public override int Count => ArchitectBottomBar.StoredBuildableCount;

    protected override GameEventType[] Events => [GameEventType.UIStateChanged, GameEventType.LoadingCompleted];

    public override void SelectObjectOfInterest() => GameManager.UIManager?.DisplayPanel(PanelID.ArchitectBottomBar);

    // None of it lies anywhere in the town.
    protected override void Check(GameEvent? gameEvent) { }
}

namespace WrackleGame;

/// <summary>A warning about some of the town's drifters. Who dies or leaves is no longer among them.</summary>
public abstract class DrifterWarningBubble : WarningBubble
{
    protected sealed override GameEventType[] Events =>
    [
        GameEventType.AgentDeath, GameEventType.AgentAddedToPlayerCommunity, GameEventType.AgentRemovedFromPlayerCommunity,
        ChangeEvent,
    ];

    /// <summary>What tells that the answer of <see cref="IsAffected"/> may have changed.</summary>
    protected abstract GameEventType ChangeEvent { get; }

    protected static List<Agent> Drifters => Community.PlayerCommunity?.Agents ?? [];

    protected abstract bool IsAffected(Agent drifter);

    /// <summary>Where the drifter's panel tells more about it. "None" leaves the tab as it is.</summary>
    protected virtual AgentPanelTab ReturnTab(Agent drifter) => AgentPanelTab.None;

    public sealed override void SelectObjectOfInterest()
    {
        base.SelectObjectOfInterest();
        if (GameManager.UIManager?.TryGetPanel(PanelID.AgentPanel, out var panel) != true) return;
        if (panel is not AgentPanel { AgentReference: { } drifter } opened) return;
        if (ReturnTab(drifter) is var tab and not AgentPanelTab.None) opened.SetTabActive(tab);
    }

    protected sealed override void Check(GameEvent? gameEvent)
    {
        var hasLeft = gameEvent?.EventType is GameEventType.AgentDeath or GameEventType.AgentRemovedFromPlayerCommunity;
        if (hasLeft && gameEvent is AgentEvent { Agent: { } gone }) SetListed(gone.SceneObject, ObjectType.Agent, false);
        else
            foreach (var drifter in Drifters) SetListed(drifter.SceneObject, ObjectType.Agent, IsAffected(drifter));
    }
}

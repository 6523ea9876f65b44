namespace WrackleGame;

/// <summary>The button of the drifter's panel that takes the camera to the drifter.</summary>
public sealed class FocusAgentUIInteractable : UIInteractable
{
    [Authored] AgentPanel _agentPanel = null!;

    public override void Interact()
    {
        base.Interact();
        _agentPanel.LockOnDrifter();
    }
}

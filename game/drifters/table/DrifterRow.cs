namespace WrackleGame;

/// <summary>One drifter's line in the drifters' window. Pointing at it chooses the drifter.</summary>
public abstract class DrifterRow : UiElement, IAgentReference, IPointerEnterHandler
{
    public Agent? AgentReference { get; private set; }
    public Signal OnAgentUpdated { get; } = new();

    public virtual DrifterCell? ReturnCell(int column) => null;

    // Rows scroll by under a resting mouse while a gamepad moves the cursor.
    public void OnPointerEnter(PointerEvent e)
    {
        if (AgentReference.Exists() && !WrackleInputManager.IsJoystick)
            AgentEvent.Dispatch(GameEventType.AgentFullscreenPanelRefresh, AgentReference);
    }

    protected void SetDrifter(Agent drifter)
    {
        if (drifter == AgentReference) return;
        AgentReference = drifter;
        OnAgentUpdated.Raise();
    }
}

/// <summary>Face and name at the head of a row.</summary>
public sealed class DrifterListItem : DrifterRow
{
    [Authored] Image _face = null!;
    [Authored] Label _label = null!;

    public void Initialize(Agent drifter)
    {
        SetDrifter(drifter);
        _face.Texture = PortraitGenerator.ReturnPortraitTexture(drifter.Descriptor);
        _label.Text = drifter.Name;
    }
}

namespace WrackleGame;

/// <summary>A part of the building panel that only tells what the building does for sailing.</summary>
public abstract class SailingPanelElement : UiElement, IBuildablePanelElement
{
    public abstract BuildablePanelElementId Id { get; }

    public bool Activate(Buildable buildable, bool finished)
    {
        SceneObject.SetActive(buildable.Properties.ReturnShowElement(this, finished));
        return SceneObject.ActiveSelf;
    }

    public void Deactivate() => SceneObject.SetActive(false);
}

public sealed class TownMovementPanel : SailingPanelElement
{
    public override BuildablePanelElementId Id => BuildablePanelElementId.TownMovement;
}

public sealed class TownTuggerPanel : SailingPanelElement
{
    public override BuildablePanelElementId Id => BuildablePanelElementId.TownTugger;
}

public sealed class WatchtowerPanel : SailingPanelElement
{
    public override BuildablePanelElementId Id => BuildablePanelElementId.Watchtower;
}

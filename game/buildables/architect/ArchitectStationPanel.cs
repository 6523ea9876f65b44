namespace WrackleGame;

/// <summary>
/// In the drawing office's panel. Its button opens the architect's bar by itself, as the one on the bottom bar does.
/// </summary>
public sealed class ArchitectStationPanel : UiElement, IBuildablePanelElement
{
    public BuildablePanelElementId Id => BuildablePanelElementId.ArchitectStation;

    public bool Activate(Buildable buildable, bool finished)
    {
        SceneObject.SetActive(buildable.Properties.ReturnShowElement(this, finished));
        return SceneObject.ActiveSelf;
    }

    public void Deactivate() => SceneObject.SetActive(false);
}

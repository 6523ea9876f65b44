namespace WrackleGame;

/// <summary>Lists what keeps a thing from working, the worst first, or else says what it is doing.</summary>
public abstract class AlertPanel : UiElement
{
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = new();

    ConstructibleStatus? _shown;

    public void Deactivate()
    {
        _shown?.OnMalfunctionsUpdated.Remove(UpdatePanel);
        SceneObject.SetActive(false);
    }

    protected void Follow(ConstructibleStatus status)
    {
        _shown?.OnMalfunctionsUpdated.Remove(UpdatePanel);
        (_shown = status).OnMalfunctionsUpdated.Add(UpdatePanel);
        SceneObject.SetActive(true);
        UpdatePanel();
    }

    void UpdatePanel()
    {
        using var report = ListPool<Malfunction>.Get();
        _shown!.PopulateReport(report);
        PlaceableAlertIcon.Fill(_malfunctionIconCache, report);
    }
}

public sealed class BuildableAlertPanel : AlertPanel, IBuildablePanelElement
{
    [Authored] LayoutElement _room = null!;
    [Authored] float _heightOfTwoLines;

    public BuildablePanelElementId Id => BuildablePanelElementId.Malfunction;

    public bool Activate(Buildable buildable, bool finished)
    {
        if (!buildable.Properties.ReturnShowElement(this, finished)) return false;
        // A workshop's troubles come and go with its goods and recipes, and its buttons stand below them.
        _room.MinHeight = buildable.TryReturnBuildableExtendable<IItemProducer>(out _) ? _heightOfTwoLines : -1;
        Follow(buildable.StatusHolder);
        return true;
    }
}

public sealed class DecorationAlertPanel : AlertPanel, IDecorationPanelElement
{
    public DecorationPanelElementId Id => DecorationPanelElementId.Malfunction;

    public void Activate(Decoration decoration) => Follow(decoration.StatusHolder);
}

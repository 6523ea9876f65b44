namespace WrackleGame;

/// <summary>
/// Outlines a thing that the player points at or has selected,
/// and with a building the drifters on it and the goods that it shows.
/// Pointing never changes what is highlighted: only deselecting does.
/// </summary>
public sealed class OutlineRendererComponent : Component
{
    readonly List<OutlineRenderController> _agents = [];
    readonly List<OutlineRenderController> _storageVisuals = [];

    // Remembered, since a drifter who died meanwhile no longer names his.
    OutlineRenderController? _own;

    public static void SetOutlineAndHighlightEnabled(OutlineRenderController? controller, bool enabled) =>
        controller.OrNull()?.Set(enabled, enabled);

    public void UpdateHoverObject(bool ignoreUI = false)
    {
        DisablePreviousOutlines();
        var isBehindUi = !ignoreUI && EventSystem.Current is { IsPointerOverUi: true };
        if (isBehindUi || UIManager.State == UIState.Building) return;
        PopulateOutlineControllers();
        ForAll(static controller => controller.IsOutlineEnabled = true);
    }

    /// <summary>The pointer has left.</summary>
    public void ResetOutline()
    {
        DisablePreviousOutlines();
        // A drifter on a selected building goes back to the building's outline.
        if (_own.OrNull() is { IsHighlightEnabled: false } own
            && Get<Agent>()?.ReturnCurrentBuildable().OrNull() is { } buildable)
            Copy(buildable.OutlineController, own);
    }

    public void UpdateSelectedObject()
    {
        PopulateOutlineControllers();
        ForAll(static controller => controller.Set(outline: true, highlight: true));
    }

    /// <summary>It is no longer selected.</summary>
    public void ResetHighlightOutline()
    {
        ForAll(static controller => controller.Set(outline: false, highlight: false));
        _agents.Clear();
    }

    /// <summary>A drifter steps onto this building or leaves it. The selected drifter keeps his own outline.</summary>
    public void UpdateAgent(Agent? agent, bool addToConstructionOutline)
    {
        if (agent.Exists() && !Selector.ReturnIsSelected(agent.SceneObject))
            UpdateMember(_agents, agent.OutlineController, addToConstructionOutline);
    }

    public void UpdateStorageVisual(IOutlineRenderControllerProvider visual, bool addToConstructionOutline)
    {
        if (Enabled) UpdateMember(_storageVisuals, visual.OutlineController, addToConstructionOutline);
    }

    void UpdateMember(List<OutlineRenderController> members, OutlineRenderController? controller, bool isMember)
    {
        if (!controller.Exists()) return;
        members.Remove(controller);
        if (isMember) members.Add(controller);
        Copy(isMember ? FindOwn() : null, controller);
    }

    static void Copy(OutlineRenderController? from, OutlineRenderController to) =>
        to.Set(from.Exists() && from.IsOutlineEnabled, from.Exists() && from.IsHighlightEnabled);

    /// <summary>A thing that names no visual is outlined as a whole.</summary>
    OutlineRenderController? FindOwn() => TryGet<IOutlineRenderControllerProvider>(out var provider)
        ? provider.OutlineController
        : GetInChildren<OutlineRenderController>() ?? Add<OutlineRenderController>();

    void PopulateOutlineControllers()
    {
        _own = FindOwn().OrNull() ?? _own;
        if (!TryGet<Buildable>(out _)) return;
        foreach (var agent in GetAllInChildren<Agent>())
            if (agent.OutlineController.OrNull() is { } controller && !_agents.Contains(controller)) _agents.Add(controller);
    }

    void DisablePreviousOutlines()
    {
        ForAll(static controller =>
        {
            if (!controller.IsHighlightEnabled) controller.IsOutlineEnabled = false;
        });
        // Also a drifter who is selected himself: his outline isn't this building's to switch off later.
        var isSelected = _own.Exists() && _own.IsHighlightEnabled;
        if (!isSelected) _agents.Clear();
    }

    void ForAll(Action<OutlineRenderController> change)
    {
        if (_own.Exists()) change(_own);
        _agents.RemoveAll(static controller => !controller.Exists());
        _storageVisuals.RemoveAll(static controller => !controller.Exists());
        _agents.ForEach(change);
        _storageVisuals.ForEach(change);
    }
}

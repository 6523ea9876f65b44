namespace WrackleGame;

public sealed class CommunitySavesOverview : UiElement
{
    [Authored] ChildBehaviourCache<CommunitySavesOverviewSlot> _slots = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Label _emptyNote = null!;

    public Signal<PlayerRun> Selected { get; } = new();

    /// <summary>The town with the newest save first; those whose saves can't be read come last.</summary>
    public void Open(IEnumerable<PlayerRun> runs)
    {
        SceneObject.SetActive(true);
        _slots.Reset();
        foreach (var run in runs.Order()) _slots.Get(active: true).Show(run, Selected);
        _slots.Trim();
        _selectableGroup.Initialize(clearSelected: true);
        _emptyNote.SceneObject.SetActive(_slots.Count == 0);
    }
}

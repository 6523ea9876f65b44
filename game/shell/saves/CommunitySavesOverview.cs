namespace WrackleGame;

public sealed class CommunitySavesOverview : UiElement
{
    [Authored] ChildBehaviourCache<CommunitySavesOverviewSlot> _slots = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Label _emptyNote = null!;

    public Signal<PlayerRun> Selected { get; } = new();

    LongList<PlayerRun, CommunitySavesOverviewSlot> List => field ??= new(_slots, (slot, run) => slot.Show(run, Selected));

    /// <summary>The town with the newest save first; those whose saves can't be read come last.</summary>
    public void Open(IEnumerable<PlayerRun> runs)
    {
        SceneObject.SetActive(true);
        List.Fill([.. runs.Order()]);
        _selectableGroup.Initialize(clearSelected: true);
        _emptyNote.SceneObject.SetActive(_slots.Count == 0);
    }

    protected override void OnLateFrame()
    {
        if (List.Follow()) _selectableGroup.Initialize(clearSelected: false);
    }
}

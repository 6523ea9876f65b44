namespace WrackleGame;

public sealed class CommunitySavesOverview : UiElement
{
    [Authored] ChildBehaviourCache<CommunitySavesOverviewSlot> _slots = null!;
    [Authored] SelectableGroup _selectableGroup = null!;
    [Authored] Label _emptyNote = null!;
    [Authored] Label _missingNote = null!;
    [Authored] TermRef _missingTerm;

    public Signal<PlayerRun> Selected { get; } = new();

    LongList<PlayerRun, CommunitySavesOverviewSlot> List => field ??= new(_slots, (slot, run) => slot.Show(run, Selected));

    /// <summary>The town with the newest save first; those whose saves can't be read come last.</summary>
    public void Open(IEnumerable<PlayerRun> runs)
    {
        SceneObject.SetActive(true);
        List.Fill([.. runs.Order()]);
        _selectableGroup.Initialize(clearSelected: true);
        string[] missing = [.. SaveFolders.FindUnreadable().Concat(SaveFolders.FindStrays()).Select(SaveTexts.Place)];
        var isOutOfReach = SaveFolders.IsOutOfReach;
        var isEmpty = _slots.Count == 0 && (isOutOfReach || missing.Length == 0);
        _emptyNote.SceneObject.SetActive(isEmpty);
        _emptyNote.Term = new(isOutOfReach ? "LoadWindow_OutOfReach" : "LoadWindow_Empty");
        _missingNote.SceneObject.SetActive(!isEmpty && missing.Length > 0);
        _missingNote.Text = _missingTerm.Text.Replace("%LIST%", SaveTexts.ListSome(missing));
    }

    protected override void OnLateFrame()
    {
        if (List.Follow()) _selectableGroup.Initialize(clearSelected: false);
    }
}

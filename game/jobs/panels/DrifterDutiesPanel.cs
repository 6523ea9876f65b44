/*
 * Builds a table of duties in which each drifter's row has a box for each shown assignment type.
 * FillHeader picks the types from the project settings and keeps them in _displayedAssignments,
 * and each row makes its boxes from that same list, so a box's index in its row equals its column.
 * The header must therefore be filled before the rows.
 */
namespace WrackleGame;

/// <summary>Who does what first: a column for each duty.</summary>
public sealed class DrifterDutiesPanel : DrifterPanelBase
{
    [Authored] ChildBehaviourCache<AssignmentIcon> _assignmentIconCache = new();

    readonly List<AssignmentType> _displayedAssignments = [];

    protected override GameEventType[] Changes { get; } = [GameEventType.AgentAssignmentUpdated];

    protected override int ColumnCount => _displayedAssignments.Count;

    protected override void OnOpened(IPanelContext? context)
    {
        base.OnOpened(context);
        // IndexOf needs the filled list, and gives -1 for a duty that has no column because it is
        // hidden.
        if (context is DutyObjectOfInterest { Duty.Type: var duty }) SelectColumn(_displayedAssignments.IndexOf(duty));
    }

    protected override void FillHeader()
    {
        _displayedAssignments.Clear();
        _assignmentIconCache.Reset();
        foreach (var setting in ProjectSettings.Instance.AssignmentSettings)
        {
            if (setting.Type == AssignmentType.None || setting.HideInDutiesPanel) continue;
            _assignmentIconCache.Get(active: true).Initialize(null, setting);
            _displayedAssignments.Add(setting.Type);
        }
        _assignmentIconCache.Trim();
    }

    protected override void FillRow(DrifterRow row, Agent drifter) =>
        ((DrifterDutiesRow)row).Initialize(drifter, _displayedAssignments);
}

public sealed class DrifterDutiesRow : DrifterRow
{
    [Authored] ChildBehaviourCache<AssignmentBox> _assignmentBoxCache = new();

    public void Initialize(Agent drifter, List<AssignmentType> types)
    {
        SetDrifter(drifter);
        _assignmentBoxCache.Reset();
        // Taking the boxes in the order of the list is what lets ReturnCell use the column as an
        // index.
        foreach (var type in types) _assignmentBoxCache.Get(active: true).Initialize(drifter, type);
        _assignmentBoxCache.Trim();
    }

    public override DrifterCell ReturnCell(int column) => _assignmentBoxCache[column];
}

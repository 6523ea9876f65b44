namespace WrackleGame;

/// <summary>Steps through a list that its owner keeps, in that list's order whatever the order on the screen.</summary>
public abstract class ListSelectableGroup<T> : SelectableGroup where T : Selectable
{
    public enum Orientation { Horizontal = 0, Vertical = 1 }

    [Authored] Orientation _orientation = Orientation.Vertical;
    /// <summary>The list's end comes first.</summary>
    [Authored] bool _invert;

    public List<T> List { get; private set; } = [];

    public void Initialize(List<T> list)
    {
        List = list;
        base.Initialize(clearSelected: false);
    }

    public override void Initialize(bool clearSelected) =>
        Log.Exception(new NotSupportedException("Use Initialize(List<T>) instead."));

    // There is nothing to collect before the owner brings its list.
    protected override void OnCreated() { }

    protected override void OnStarted() { }

    public override void SetFirstSelected()
    {
        if (List.Count > 0) Select(_invert ? List[^1] : List[0]);
    }

    public override Selectable? FindSelectableOnUp() => FindSelectable(Orientation.Vertical, -1);

    public override Selectable? FindSelectableOnRight() => FindSelectable(Orientation.Horizontal, 1);

    public override Selectable? FindSelectableOnDown() => FindSelectable(Orientation.Vertical, 1);

    public override Selectable? FindSelectableOnLeft() => FindSelectable(Orientation.Horizontal, -1);

    T? FindSelectable(Orientation orientation, int step)
    {
        if (orientation != _orientation || Selected is not T selected) return null;
        var index = List.IndexOf(selected) + (_invert ? -step : step);
        return index >= 0 && index < List.Count ? List[index] : null;
    }
}

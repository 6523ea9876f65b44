namespace WrackleGame;

/// <summary>How the selection goes from one control to the next, and through groups that opened between two of them.</summary>
public partial class SelectableGroup
{
    public enum NavigationAxis
    {
        /// <summary>Writes no links: the selection goes to the nearest control in any direction.</summary>
        None,
        Horizontal,
        Vertical,
    }

    [Authored] NavigationAxis _navigationAxis;

    readonly List<SelectableGroup> _children = [];
    SelectableGroup? _parentGroup;
    Selectable? _parentSelectable;

    /// <summary>It was opened in another group.</summary>
    public bool IsChild => _parentGroup.Exists();

    /// <summary>Links what is shown now, from first to last and back. A control that wraps is also linked past the end.</summary>
    public virtual void UpdateNavigation()
    {
        if (_navigationAxis == NavigationAxis.None) return;
        // The line runs through all groups that are open in each other: it is always written as a whole.
        if (_parentGroup.Exists())
        {
            _parentGroup.UpdateNavigation();
            return;
        }
        using var line = ListPool<Selectable>.Get();
        AddTo(line);
        for (var i = 0; i < line.Count; i++)
        {
            var wraps = line[i].Navigation.Wraps;
            Link(line[i], previous: wraps || i > 0 ? line.GetValueWrapped(i - 1) : null,
                next: wraps || i < line.Count - 1 ? line.GetValueWrapped(i + 1) : null);
        }
    }

    /// <summary>Links two controls both ways along an axis; their other links stay. Either may be missing.</summary>
    public static void OverrideNavigation(NavigationAxis axis, Selectable? from, Selectable? to)
    {
        if (axis == NavigationAxis.Vertical)
        {
            from.SetSelectOnDown(to);
            to.SetSelectOnUp(from);
        }
        else if (axis == NavigationAxis.Horizontal)
        {
            from.SetSelectOnRight(to);
            to.SetSelectOnLeft(from);
        }
    }

    /// <summary>The child's controls come between that one of ours and the next.</summary>
    public void Addchild(Selectable parent, SelectableGroup child)
    {
        if (!_selectables.Contains(parent))
            Log.Error("You are trying to child a SelectableGroup to selectable that is not part of this selectable group", this);
        else if (_children.Contains(child))
            Log.Error("A selectable group can not be childed to the same SelectableGroup more than once.", this);
        else if (child._navigationMode != NavigationMode.Parent)
            Log.Error("Only SelectableGroups that use NavigationMode.Parent can be added as a child SelectableGroup.", this);
        else if (child._navigationAxis != _navigationAxis)
            Log.Error(
                "Currenly only selectabe groups that operate on the same NavigationAxis can have a parent - child relationship.",
                this);
        else
        {
            (child._parentGroup, child._parentSelectable) = (this, parent);
            _children.Add(child);
            UpdateNavigation();
        }
    }

    public void RemoveChild(SelectableGroup child)
    {
        if (!ReferenceEquals(child._parentGroup, this)) return;
        var parent = child._parentSelectable;
        (child._parentGroup, child._parentSelectable) = (null, null);
        _children.Remove(child);
        UpdateNavigation();
        if (_selected.Exists() && child.ManagesSelectable(_selected) && parent.Exists()) Select(parent);
    }

    public void RemoveChildren()
    {
        while (_children.Count > 0) RemoveChild(_children[^1]);
    }

    void AddTo(List<Selectable> line)
    {
        foreach (var control in _selectables)
        {
            if (!IsShown(control)) continue;
            line.Add(control);
            foreach (var child in _children)
                if (child.Exists() && ReferenceEquals(child._parentSelectable, control)) child.AddTo(line);
        }
    }

    void Link(Selectable control, Selectable? previous, Selectable? next)
    {
        var wraps = control.Navigation.Wraps;
        control.Navigation = _navigationAxis == NavigationAxis.Vertical
            ? new(Keel.NavigationMode.Explicit, wraps, Up: previous, Down: next)
            : new(Keel.NavigationMode.Explicit, wraps, Left: previous, Right: next);
    }
}

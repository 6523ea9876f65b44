using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Who moves the selection, and where to.</summary>
public partial class SelectableGroup
{
    public enum NavigationMode
    {
        /// <summary>The UI moves its selection along the links.</summary>
        InputModule,
        /// <summary>The group moves the UI's selection with its own actions.</summary>
        OverrideInputModule,
        /// <summary>It highlights one of its controls beside the UI's selection: tabs on the shoulder buttons.</summary>
        Self,
        /// <summary>It belongs to a group that it was opened in.</summary>
        Parent,
        /// <summary>The UI's selection is the group as a whole; moves within it are its own affair.</summary>
        SelfOnMove,
    }

    public enum NavigationInputMode { GetButtonDown, GetButtonRepeating }

    [Authored] NavigationMode _navigationMode;
    [Authored] NavigationInputMode _inputMode = NavigationInputMode.GetButtonRepeating;
    [Authored] int _up = -1, _right = -1, _down = -1, _left = -1;

    bool ItHandlesInput => _navigationMode is NavigationMode.OverrideInputModule or NavigationMode.Self or NavigationMode.Parent;

    public bool IsInInputModuleNavigationMode() => _navigationMode == NavigationMode.InputModule;

    public bool RequiresFocus() =>
        !HasFocus
            && _navigationMode is NavigationMode.InputModule or NavigationMode.OverrideInputModule or NavigationMode.SelfOnMove;

    /// <summary>On a page of all kinds of controls also those that came later.</summary>
    public bool ManagesSelectable(Selectable control) =>
        _managedSelectables == ManagedSelectableTypes.Descendants && control.Transform.IsChildOf(Root.Transform)
            || _selectables.Contains(control)
            || _selectables.Count > 0 && _children.Exists(child => child.Exists() && child.ManagesSelectable(control));

    public virtual void Select(Selectable? control)
    {
        switch (_navigationMode)
        {
            case NavigationMode.InputModule:
                _selected = control;
                if (HasFocus) FocusManager.SetSelectedSelectable(control);
                break;
            case NavigationMode.OverrideInputModule:
                _selected = control;
                FocusManager.SetSelectedSelectable(control);
                break;
            case NavigationMode.Self or NavigationMode.SelfOnMove:
                Deselect();
                _selected = control;
                Highlight(control);
                break;
        }
    }

    /// <summary>For windows that open on a certain row; false while the group sleeps or when the row isn't in it.</summary>
    public bool TrySelect(Selectable control)
    {
        if (!IsInputActive) return false;
        if (_navigationMode == NavigationMode.Parent && _parentGroup.Exists()) return _parentGroup.TrySelect(control);
        if (!ManagesSelectable(control)) return false;
        Select(control);
        return true;
    }

    /// <summary>The highlight goes; the group still remembers the control.</summary>
    public virtual void Deselect() =>
        EventSystem.Send(Selected?.SceneObject, new(), EventCalls.Deselect);

    public void DeselectSelected()
    {
        Deselect();
        _selected = null;
    }

    public virtual void SetFirstSelected()
    {
        if (_firstSelected.Exists()) Select(_firstSelected);
        else if (_firstSelectedProvider.Exists() && _firstSelectedProvider.TryGetFirstSelected(out var wanted)) Select(wanted);
        else
        {
            // On a page of all kinds of controls some came after it was first shown.
            var controls = _managedSelectables == ManagedSelectableTypes.Descendants
                ? Root.GetAllInChildren<Selectable>()
                : _selectables;
            var first = controls.Find(IsForUse).OrNull() ?? controls.Find(IsUsable).OrNull() ?? controls.Find(IsShown);
            // Of several ways the chosen one: a press too many changes nothing.
            var chosen = first.OrNull() is Toggle { Group: { AllowsNone: false } group } ? group.Chosen : null;
            SelectIfNotNull(chosen.Exists() && ManagesSelectable(chosen) ? chosen : first);
        }
    }

    static bool IsUsable(Selectable control) => IsShown(control) && control.IsInteractable();

    /// <summary>A window is opened for what stands below its title, not for the way out of it.</summary>
    static bool IsForUse(Selectable control) =>
        IsUsable(control) && control.Transform.Parent.OrNull()?.SceneObject.Name != "Title";

    /// <summary>The row of a list whose control is selected.</summary>
    public bool TryGetSelectedComponent<T>(IReadOnlyList<T> components, [NotNullWhen(true)] out T? selected) where T : Component
    {
        selected = components.FirstOrDefault(component => component.Exists() && component.SceneObject == Selected?.SceneObject);
        return selected.Exists();
    }

    public void SelectIfNotNull(Selectable? control)
    {
        if (control.Exists()) Select(control);
    }

    public void SelectUp() => Step(MoveDirection.Up);

    public void SelectRight() => Step(MoveDirection.Right);

    public void SelectDown() => Step(MoveDirection.Down);

    public void SelectLeft() => Step(MoveDirection.Left);

    public void SelectPrevious() => Step(horizontal: MoveDirection.Left, vertical: MoveDirection.Up);

    public void SelectNext() => Step(horizontal: MoveDirection.Right, vertical: MoveDirection.Down);

    public virtual Selectable? FindSelectableOnUp() => Selected?.Navigation.Up;

    public virtual Selectable? FindSelectableOnRight() => Selected?.Navigation.Right;

    public virtual Selectable? FindSelectableOnDown() => Selected?.Navigation.Down;

    public virtual Selectable? FindSelectableOnLeft() => Selected?.Navigation.Left;

    public virtual void OnMove(MoveEvent e)
    {
        if (_navigationMode != NavigationMode.SelfOnMove || !IsInputActive) return;
        if (!HasFocus) FocusManager.RequestFocus(this);
        if (HasFocus) SelectIfNotNull(Find(e.Direction));
    }

    void HandleInput()
    {
        if (HasFired(_up)) SelectIfNotNull(FindSelectableOnUp());
        else if (HasFired(_right)) SelectIfNotNull(FindSelectableOnRight());
        else if (HasFired(_down)) SelectIfNotNull(FindSelectableOnDown());
        else if (HasFired(_left)) SelectIfNotNull(FindSelectableOnLeft());
    }

    bool HasFired(int action) => action >= 0 && (_inputMode == NavigationInputMode.GetButtonRepeating
        ? WrackleInputManager.GetButtonRepeating(action)
        : WrackleInputManager.GetButtonDown(action));

    void Step(MoveDirection horizontal, MoveDirection vertical)
    {
        if (_navigationAxis == NavigationAxis.None) Log.Error("NavigationAxis not supported!", this);
        else Step(_navigationAxis == NavigationAxis.Vertical ? vertical : horizontal);
    }

    void Step(MoveDirection direction)
    {
        if (_navigationMode == NavigationMode.Self) SelectIfNotNull(Find(direction));
        else Log.Error("To be able to use SelectableGroup.SelectPrevious, make sure 'Navigation Mode' is set to 'Self'!", this);
    }

    Selectable? Find(MoveDirection direction) => direction switch
    {
        MoveDirection.Up => FindSelectableOnUp(),
        MoveDirection.Right => FindSelectableOnRight(),
        MoveDirection.Down => FindSelectableOnDown(),
        MoveDirection.Left => FindSelectableOnLeft(),
        _ => null,
    };

    static void Highlight(Selectable? control) =>
        EventSystem.Send(control.OrNull()?.SceneObject, new(), EventCalls.Select);
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Something that players work with keys or a gamepad: a list, a dialog, a row of tabs.</summary>
public interface IFocusTarget : IAlive
{
    int Priority { get; }

    /// <summary>What the UI's selection is to be while it has the focus.</summary>
    SceneObject? SelectedSceneObject { get; }

    bool SelectedSceneObjectIsActiveAndEnabled { get; }

    void OnFocusGained();

    void OnFocusLost();

    /// <summary>The player or the pointer moved the selection.</summary>
    void OnCurrentSelectedSelectableChanged(Selectable control);
}

/// <summary>The UI has one selection. This lends it to one target at a time and keeps it where that one wants it.</summary>
// Last: a target may put the selection right itself.
[Order(100)]
public sealed class FocusManager : Component
{
    static readonly PerScene<FocusManager?> Current = new(() => null);
    static readonly PerScene<Signal<SceneObject?>> Changed = new(() => new());

    IFocusTarget? _target;
    Selectable? _handedOver;
    SceneObject? _selected;
    bool _mustSelect, _hadSticksPointer;

    [OnlyAlive] static FocusManager? Instance => Current.Value.OrNull();

    /// <summary>The UI's selection has moved, whoever moved it.</summary>
    public static Signal<SceneObject?> SelectionChanged => Changed.Value;

    [OnlyAlive] IFocusTarget? Target => _target.OrNull();

    /// <summary>Who comes with an equal priority gets it too: what was opened last is what the player wants.</summary>
    public static void RequestFocus(IFocusTarget target) =>
        Instance?.Give(target, leastPriority: Instance.Target?.Priority ?? int.MinValue);

    /// <summary>For those that lost it: equals don't take it from each other all the time.</summary>
    public static void RegainFocus(IFocusTarget target) =>
        Instance?.Give(target, leastPriority: Instance.Target is { } holder ? holder.Priority + 1L : int.MinValue);

    public static void ReleaseFocus(IFocusTarget target) => Instance?.Release(target);

    /// <summary>The one that has the focus wants the selection back where it says.</summary>
    public static void RestoreSelection(IFocusTarget target)
    {
        if (Instance is { } manager && ReferenceEquals(manager._target, target)) manager.TrySelect();
    }

    public static void SetSelectedSelectable(Selectable? control) => Instance?.HandOver(control);

    protected override void OnCreated()
    {
        if (Instance.Exists())
        {
            Log.Error("There is more than one instance of the FocusManager detected in the Scene!", this);
            Enabled = false;
            return;
        }
        Current.Value = this;
    }

    void Give(IFocusTarget target, long leastPriority)
    {
        if (ReferenceEquals(_target, target) || target.Priority < leastPriority) return;
        if (Target is { } holder) Release(holder);
        _target = target;
        target.OnFocusGained();
        TrySelect();
    }

    void Release(IFocusTarget target)
    {
        if (!ReferenceEquals(_target, target)) return;
        _target = null;
        _mustSelect = false;
        target.OnFocusLost();
    }

    // A window that is still opening gets the selection as soon as its control can have it.
    void TrySelect()
    {
        _mustSelect = false;
        if (Target is not { } target) return;
        _mustSelect = !TryGetEvents(out var events) || events.IsChangingSelection || !WrackleInputManager.Initialized
            || !target.SelectedSceneObjectIsActiveAndEnabled || !IsSeen(target.SelectedSceneObject);
        if (!_mustSelect) events!.Select(target.SelectedSceneObject);
    }

    // With a mouse in hand nobody sees a selection, and Enter mustn't press what nobody sees. A text field has its cursor.
    static bool IsSeen(SceneObject? selected) => WrackleInputManager.IsJoystick || EventSystem.ShowsSelection
        || selected.Exists() && selected.Get<InputField>() is { EditsWhenSelected: true };

    void HandOver(Selectable? control)
    {
        if (!TryGetEvents(out var events)) return;
        var wanted = control.Exists() ? control.SceneObject : null;
        if (ReferenceEquals(control, _handedOver) && ReferenceEquals(events.Selected, wanted)) return;
        _handedOver = control;
        events.Select(wanted);
        if (control.Exists()) Target?.OnCurrentSelectedSelectableChanged(control);
    }

    protected override void OnLateFrame()
    {
        TakeSelectionBack();
        if (_mustSelect) TrySelect();
        if (!TryGetEvents(out var events) || ReferenceEquals(events.Selected, _selected)) return;
        _selected = events.Selected;
        SelectionChanged.Raise(_selected);
        if (_selected.Exists() && _selected.Get<Selectable>() is { } control) HandOver(control);
    }

    /// <summary>
    /// What a pointer pressed keeps the selection, and so does what is left of a closed window. A gamepad that goes on without it
    /// would press that again, along with what it aims at.
    /// </summary>
    void TakeSelectionBack()
    {
        var hasSticksPointer = WrackleInputManager.IsJoystickMouse;
        _mustSelect |= _hadSticksPointer && !hasSticksPointer;
        _hadSticksPointer = hasSticksPointer;
        var isAiming = WrackleInputManager.IsJoystick && !hasSticksPointer && !WrackleInputManager.IsAtButtons;
        if (isAiming && Target is null) EventSystem.Current?.Select(null);
    }

    static bool TryGetEvents([NotNullWhen(true)] out EventSystem? events) => (events = EventSystem.Current).Exists();
}

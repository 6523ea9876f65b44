using System.Numerics;

namespace Keel;

/// <summary>Tells the UI, and where none lies under the pointer the colliders in the world, what the player does.</summary>
[Order(-1000)]
public class EventSystem : Component
{
    static readonly PerProcess<EventSystem?> Running = new(() => null);
    static readonly PerProcess<bool> HasJoined = new(() => false);

    [Authored] bool _sendsNavigation = true;
    [Authored] float _dragThreshold = 8;
    [Authored] int _worldLayers = Physics.AllLayers;

    readonly PointerTracker _pointers;
    readonly SpentPress _spentPress = new();
    InputModule? _module;
    DeviceKind _lastDevice = DeviceKind.Mouse;
    int _usedCancelIn = -1;

    public EventSystem() => _pointers = new(this);

    /// <summary>The one that is enabled.</summary>
    [OnlyAlive]
    public static EventSystem? Current => Running.Value.OrNull();

    /// <summary>The one object that keys and pads act on.</summary>
    public SceneObject? Selected { get; private set; }

    /// <summary>From where the selection came to that one; none when nothing was selected.</summary>
    public SceneObject? SelectedBefore { get; private set; }

    /// <summary>The field that the player types into.</summary>
    [OnlyAlive]
    public InputField? EditedField =>
        Selected.Exists() && Selected.Get<InputField>() is { IsEditing: true } edited ? edited : null;

    public bool IsChangingSelection { get; private set; }

    /// <summary>Off, somebody else moves the selection.</summary>
    public bool SendsNavigation { get => _sendsNavigation; set => _sendsNavigation = value; }

    /// <summary>Pixels that a press may stray before it is a drag, on a display of usual density.</summary>
    public float DragThreshold { get => _dragThreshold; set => _dragThreshold = value; }

    /// <summary>The colliders that hear of the pointer.</summary>
    public int WorldLayers { get => _worldLayers; set => _worldLayers = value; }

    public InputModule? Module => _module.OrNull() ?? (_module = Get<InputModule>());

    /// <summary>The selection is shown to whoever steers by keys or pad; a mouse shows itself where it is.</summary>
    public static bool ShowsSelection => Devices.LastUsed is DeviceKind.Keyboard or DeviceKind.Gamepad;

    /// <summary>A control took this frame's "cancel" for itself, as an open list does.</summary>
    public bool HasUsedCancel => _usedCancelIn == Frame.Number;

    public bool IsPointerOverUi => _pointers.IsOverUi();

    /// <summary>False while another device is in use, and until the mouse moves again: it rests on nothing.</summary>
    public bool HasMouse => _pointers.HasMouse;

    /// <summary>Where the UI was pointed at last; a finger on the world doesn't count.</summary>
    public System.Numerics.Vector2 UiPoint => _pointers.UiPoint;

    /// <summary>In this frame a button or a finger came down on the UI.</summary>
    public bool WasUiPressed => _pointers.WasUiPressed;

    /// <summary>
    /// Something comes or goes in front of the player: whoever presses on there doesn't mean what he meets now. Call it whenever
    /// that happens, whoever caused it.
    /// </summary>
    /// <param name="hasTurned">The very thing that was pressed has come to do something else, such as the opposite.</param>
    public static void SpendPress(bool hasTurned = false)
    {
        if (Current is { } system) system._spentPress.Spend(system._pointers.Under, hasTurned);
    }

    /// <summary>
    /// A tooltip has come up. A finger has no other way to ask for one than to stay, so letting go is then a secondary click.
    /// </summary>
    public void TellFingers() => _pointers.TellFingers();

    /// <summary>Everything under a point, from front to back; the world's nearest collider last.</summary>
    public void RaycastAll(System.Numerics.Vector2 point, List<PointerHit> hits)
    {
        hits.Clear();
        PointerPick.Collect(point, hits, _worldLayers);
    }

    public void Select(SceneObject? target)
    {
        if (!target.Exists()) target = null;
        if (IsChangingSelection || ReferenceEquals(target, Selected.OrNull())) return;
        IsChangingSelection = true;
        try
        {
            var old = Selected;
            (Selected, SelectedBefore) = (target, old);
            if (old.Exists()) Send(old, new(), EventCalls.Deselect);
            if (target.Exists()) Send(target, new(), EventCalls.Select);
        }
        finally { IsChangingSelection = false; }
    }

    /// <summary>Calls the object's components that listen; false when none does. A failing one costs only its own call.</summary>
    public static bool Send<T, TEvent>(SceneObject? target, TEvent e, Action<T, TEvent> call) where T : class, IAlive
    {
        if (!target.Exists() || !target.ActiveInHierarchy) return false;
        var isHeard = false;
        // What is called may take components away.
        foreach (var component in target.Components)
        {
            if (!Hears<T>(component) || component is not T handler) continue;
            isHeard = true;
            try { call(handler, e); }
            catch (Exception error) { Log.Exception(error, component); }
        }
        return isHeard;
    }

    /// <summary>Sends it to the nearest listener from here up, and answers who that was.</summary>
    public static SceneObject? SendUp<T, TEvent>(SceneObject? start, TEvent e, Action<T, TEvent> call) where T : class, IAlive
    {
        var listener = FindListener<T>(start);
        return listener.Exists() && Send(listener, e, call) ? listener : null;
    }

    public static SceneObject? FindListener<T>(SceneObject? start) where T : class, IAlive
    {
        if (!start.Exists()) return null;
        for (var at = start.Transform; at is { }; at = at.Parent)
            foreach (var component in at.SceneObject.Components)
                if (Hears<T>(component)) return at.SceneObject;
        return null;
    }

    // A trigger that nobody asked for that kind must not keep it from those above.
    static bool Hears<T>(Component component) where T : class, IAlive =>
        component is T && component.IsActiveAndEnabled
            && (component is not EventTrigger trigger || trigger.Has(EventTrigger.KindOf<T>()));

    protected internal override void OnEnabled()
    {
        if (Running.Value.Exists())
        {
            Log.Warning("There is an event system already; this one stays silent", this);
            return;
        }
        Running.Value = this;
        if (HasJoined.Value) return;
        HasJoined.Value = true;
        Devices.Filter = static happened => Current.OrNull()?._spentPress.Takes(happened) == true;
        Frame.Join(Stage.Input, static () => Current.OrNull()?.Step());
    }

    protected internal override void OnDisabled()
    {
        if (!ReferenceEquals(Running.Value, this)) return;
        Running.Value = null;
        _pointers.Release();
    }

    void Step()
    {
        // Layout changes of the last frame's end and of loading are where the player sees them.
        Ui.UpdateLayout();
        if (Selected is { } held && (!held.Exists() || !held.ActiveInHierarchy)) Select(null);
        foreach (var happened in Devices.Events) Handle(happened);
        // Who takes up the mouse itself needn't put the other one away first.
        if (Devices.LastUsed != DeviceKind.Mouse && Module.OrNull()?.MouseSource is { Enabled: true } source)
            _pointers.Take(source);
        else if (Devices.LastUsed == DeviceKind.Gamepad) _pointers.LeaveMouse();
        _pointers.Refresh();
        if (Devices.LastUsed != _lastDevice)
        {
            _lastDevice = Devices.LastUsed;
            if (Selected.Exists()) Selected.Get<Selectable>().OrNull()?.UpdateLook();
        }
        Navigate();
    }

    void Handle(DeviceEvent happened)
    {
        if (happened is KeyEvent or TextTyped or TextComposing) EditedField?.Take(happened);
        else _pointers.Take(happened);
    }

    void Navigate()
    {
        if (Module.OrNull() is not { IsActiveAndEnabled: true } module) return;
        var move = module.NextMove();
        // A field that is typed into has used the keys already; a pad still steers.
        if (Devices.LastUsed != DeviceKind.Gamepad && Selected.Exists() && Selected.Get<InputField>() is { UsedKeys: true })
            return;
        if (module.ReadCancel())
        {
            var cancel = new UiEvent();
            var isHeard = SendUp(Selected, cancel, EventCalls.Cancel).Exists();
            if (cancel.IsUsed) _usedCancelIn = Frame.Number;
            if (isHeard) return;
        }
        if (module.ReadSubmit())
        {
            Send(Selected, new(), EventCalls.Submit);
            return;
        }
        if (move is null || !_sendsNavigation) return;
        if (Selected.Exists()) Send(Selected, move, EventCalls.Move);
        else Selectable.FirstShown().OrNull()?.Select();
    }
}

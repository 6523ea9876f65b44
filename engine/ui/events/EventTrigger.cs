/*
 * Turns the events of one object into signals that others can join, one per TriggerKind.
 * EventSystem meets the component through its handler interfaces, but first asks Has with the kind
 * that KindOf gives for the interface, so a trigger without listeners for that kind lets the event
 * go to the objects above. The handler methods then lead to Run, which raises the matching signal.
 */
namespace Keel;

public enum TriggerKind
{
    PointerEnter, PointerExit, PointerMove, PointerDown, PointerUp, PointerClick,
    InitializePotentialDrag, BeginDrag, Drag, EndDrag, Scroll,
    Select, Deselect, Move, Submit, Cancel,
}

/// <summary>Lets others listen to the events of its object; listeners come and go in play.</summary>
public class EventTrigger : Component,
    IPointerEnterHandler, IPointerExitHandler, IPointerMoveHandler, IPointerDownHandler, IPointerUpHandler, IPointerClickHandler,
    IInitializePotentialDragHandler, IBeginDragHandler, IDragHandler, IEndDragHandler, IScrollHandler,
    ISelectHandler, IDeselectHandler, IMoveHandler, ISubmitHandler, ICancelHandler
{
    readonly Dictionary<TriggerKind, Signal<UiEvent>> _signals = [];

    /// <summary>The list of listeners for one kind of event.</summary>
    public Signal<UiEvent> this[TriggerKind kind]
    {
        get
        {
            // Merely reading an entry creates an empty signal, which is why Has looks at the count
            // and not only at the key.
            if (!_signals.TryGetValue(kind, out var signal)) _signals[kind] = signal = new();
            return signal;
        }
    }

    public bool Has(TriggerKind kind) => _signals.TryGetValue(kind, out var signal) && signal.Count > 0;

    internal static TriggerKind KindOf<T>() => Kinds<T>.Kind;

    /// <summary>
    /// The field is set once per T, so the name is parsed only the first time. A T without a
    /// matching kind throws: IPointerHandler would leave "Pointer".
    /// </summary>
    static class Kinds<T>
    {
        // "IPointerClickHandler" hears of PointerClick.
        public static readonly TriggerKind Kind = Enum.Parse<TriggerKind>(typeof(T).Name[1..^"Handler".Length]);
    }

    public void Clear()
    {
        // Whoever still holds one of these signals finds it emptied; Run won't raise it again, as
        // the indexer makes a new one.
        foreach (var signal in _signals.Values) signal.Clear();
        _signals.Clear();
    }

    /// <summary>Calls the listeners as if it had happened.</summary>
    public void Run(TriggerKind kind, UiEvent e)
    {
        if (_signals.TryGetValue(kind, out var signal)) signal.Raise(e);
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent e) => Run(TriggerKind.PointerEnter, e);
    void IPointerExitHandler.OnPointerExit(PointerEvent e) => Run(TriggerKind.PointerExit, e);
    void IPointerMoveHandler.OnPointerMove(PointerEvent e) => Run(TriggerKind.PointerMove, e);
    void IPointerDownHandler.OnPointerDown(PointerEvent e) => Run(TriggerKind.PointerDown, e);
    void IPointerUpHandler.OnPointerUp(PointerEvent e) => Run(TriggerKind.PointerUp, e);
    void IPointerClickHandler.OnPointerClick(PointerEvent e) => Run(TriggerKind.PointerClick, e);
    void IInitializePotentialDragHandler.OnInitializePotentialDrag(PointerEvent e) => Run(TriggerKind.InitializePotentialDrag, e);
    void IBeginDragHandler.OnBeginDrag(PointerEvent e) => Run(TriggerKind.BeginDrag, e);
    void IDragHandler.OnDrag(PointerEvent e) => Run(TriggerKind.Drag, e);
    void IEndDragHandler.OnEndDrag(PointerEvent e) => Run(TriggerKind.EndDrag, e);
    void IScrollHandler.OnScroll(PointerEvent e) => Run(TriggerKind.Scroll, e);
    void ISelectHandler.OnSelect(UiEvent e) => Run(TriggerKind.Select, e);
    void IDeselectHandler.OnDeselect(UiEvent e) => Run(TriggerKind.Deselect, e);
    void IMoveHandler.OnMove(MoveEvent e) => Run(TriggerKind.Move, e);
    void ISubmitHandler.OnSubmit(UiEvent e) => Run(TriggerKind.Submit, e);
    void ICancelHandler.OnCancel(UiEvent e) => Run(TriggerKind.Cancel, e);
}

/*
 * Pairs listener interfaces with ready delegates that hand the event to the interface's one
 * method. The delegate's type also tells EventSystem.Send which components to call, since T is
 * inferred from it, so the field chosen decides both who hears and what runs. The lambdas capture
 * nothing and are kept in static fields, so sending an event makes no new delegate.
 */
namespace Keel;

/// <summary>
/// The calls for <see cref="EventSystem.Send{T, TEvent}"/>, as in <c>EventSystem.Send(target, e, EventCalls.Submit)</c>.
/// </summary>
public static class EventCalls
{
    public static readonly Action<IPointerEnterHandler, PointerEvent> PointerEnter = (handler, e) => handler.OnPointerEnter(e);
    public static readonly Action<IPointerExitHandler, PointerEvent> PointerExit = (handler, e) => handler.OnPointerExit(e);
    public static readonly Action<IPointerMoveHandler, PointerEvent> PointerMove = (handler, e) => handler.OnPointerMove(e);
    public static readonly Action<IPointerDownHandler, PointerEvent> PointerDown = (handler, e) => handler.OnPointerDown(e);
    public static readonly Action<IPointerUpHandler, PointerEvent> PointerUp = (handler, e) => handler.OnPointerUp(e);
    public static readonly Action<IPointerClickHandler, PointerEvent> PointerClick = (handler, e) => handler.OnPointerClick(e);
    public static readonly Action<IInitializePotentialDragHandler, PointerEvent> InitializePotentialDrag =
        (handler, e) => handler.OnInitializePotentialDrag(e);
    public static readonly Action<IBeginDragHandler, PointerEvent> BeginDrag = (handler, e) => handler.OnBeginDrag(e);
    public static readonly Action<IDragHandler, PointerEvent> Drag = (handler, e) => handler.OnDrag(e);
    public static readonly Action<IEndDragHandler, PointerEvent> EndDrag = (handler, e) => handler.OnEndDrag(e);
    public static readonly Action<IScrollHandler, PointerEvent> Scroll = (handler, e) => handler.OnScroll(e);
    /// <summary>
    /// Selection changes carry a plain UiEvent, made anew by EventSystem.Select for each of the two
    /// calls.
    /// </summary>
    public static readonly Action<ISelectHandler, UiEvent> Select = (handler, e) => handler.OnSelect(e);
    public static readonly Action<IDeselectHandler, UiEvent> Deselect = (handler, e) => handler.OnDeselect(e);
    public static readonly Action<IMoveHandler, MoveEvent> Move = (handler, e) => handler.OnMove(e);
    public static readonly Action<ISubmitHandler, UiEvent> Submit = (handler, e) => handler.OnSubmit(e);
    /// <summary>
    /// EventSystem sends this up from the selection to the nearest listener, while Submit and Move
    /// go to the selected object alone.
    /// </summary>
    public static readonly Action<ICancelHandler, UiEvent> Cancel = (handler, e) => handler.OnCancel(e);
}

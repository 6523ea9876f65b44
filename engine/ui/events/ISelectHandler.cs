/*
 * None of these is an IPointerHandler, so listening to them alone doesn't make PointerPick stop at
 * an object.
 */
namespace Keel;

public interface ISelectHandler : IAlive { void OnSelect(UiEvent e); }

public interface IDeselectHandler : IAlive { void OnDeselect(UiEvent e); }

public interface IMoveHandler : IAlive { void OnMove(MoveEvent e); }

public interface ISubmitHandler : IAlive { void OnSubmit(UiEvent e); }

public interface ICancelHandler : IAlive { void OnCancel(UiEvent e); }

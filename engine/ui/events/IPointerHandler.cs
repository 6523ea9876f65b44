namespace Keel;

// A component hears of what happens to its object by implementing these; it must be active and enabled.

/// <summary>Anything that listens to the pointer: such an object is worth stopping at.</summary>
public interface IPointerHandler : IAlive;

public interface IPointerEnterHandler : IPointerHandler { void OnPointerEnter(PointerEvent e); }

public interface IPointerExitHandler : IPointerHandler { void OnPointerExit(PointerEvent e); }

/// <summary>The pointer moved while over the object or something below it.</summary>
public interface IPointerMoveHandler : IPointerHandler { void OnPointerMove(PointerEvent e); }

public interface IPointerDownHandler : IPointerHandler { void OnPointerDown(PointerEvent e); }

public interface IPointerUpHandler : IPointerHandler { void OnPointerUp(PointerEvent e); }

/// <summary>Down and up over the same object.</summary>
public interface IPointerClickHandler : IPointerHandler { void OnPointerClick(PointerEvent e); }

public interface IScrollHandler : IPointerHandler { void OnScroll(PointerEvent e); }

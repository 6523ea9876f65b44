namespace Keel;

/// <summary>A press that may become a drag: the time to switch the threshold off.</summary>
public interface IInitializePotentialDragHandler : IPointerHandler { void OnInitializePotentialDrag(PointerEvent e); }

public interface IBeginDragHandler : IPointerHandler { void OnBeginDrag(PointerEvent e); }

public interface IDragHandler : IPointerHandler { void OnDrag(PointerEvent e); }

public interface IEndDragHandler : IPointerHandler { void OnEndDrag(PointerEvent e); }

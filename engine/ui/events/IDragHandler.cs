using System.Numerics;

namespace Keel;

/// <summary>A press that may become a drag: the time to switch the threshold off.</summary>
public interface IInitializePotentialDragHandler : IPointerHandler { void OnInitializePotentialDrag(PointerEvent e); }

public interface IBeginDragHandler : IPointerHandler { void OnBeginDrag(PointerEvent e); }

public interface IDragHandler : IPointerHandler { void OnDrag(PointerEvent e); }

public interface IEndDragHandler : IPointerHandler { void OnEndDrag(PointerEvent e); }

/// <summary>A finger's swipe that begins on it may be meant for the list that it lies in.</summary>
public interface ISwipeSharer : IPointerHandler
{
    /// <param name="from">Where on the screen it began.</param>
    /// <param name="axis">0 across, 1 up and down.</param>
    bool TakesSwipe(Vector2 from, int axis);
}

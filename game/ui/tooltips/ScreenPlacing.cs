namespace WrackleGame;

public static class ScreenPlacing
{
    /// <summary>Puts a child of the area at a point of the screen, but so that it lies wholly within the area.</summary>
    public static void PlaceWithin(this RectTransform element, RectTransform area, Vector2 screenPoint, Vector2 offset)
    {
        if (!area.ScreenToLocal(screenPoint, out var place)) return;
        place += offset;
        var bounds = area.Rect;
        var low = place - element.Size * element.Pivot;
        for (var axis = 0; axis < 2; axis++)
        {
            var high = low[axis] + element.Size[axis];
            if (low[axis] < bounds.Min[axis]) place[axis] += bounds.Min[axis] - low[axis];
            else if (high > bounds.Max[axis]) place[axis] -= high - bounds.Max[axis];
        }
        element.LocalPosition = new(place, 0);
    }
}

namespace WrackleGame;

public static class ScreenPlacing
{
    const float MostWidth = 384, Margin = 8;

    /// <summary>
    /// Makes a box with a text as large as that needs. Lines of like length read better than a last one with a single word: it
    /// becomes as narrow as it can without another line.
    /// </summary>
    public static void FitText(this RectTransform box)
    {
        var fitter = box.SceneObject.Get<ContentFitter>()!;
        var height = HeightAt(MostWidth);
        float low = 0, high = box.Width;
        while (high - low > 6)
        {
            var middle = (low + high) / 2;
            if (HeightAt(middle) > height) low = middle;
            else high = middle;
        }
        HeightAt(high);

        float HeightAt(float width)
        {
            fitter.MaxWidth = width;
            box.RebuildLayout();
            return box.Height;
        }
    }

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
            var (min, max) = (bounds.Min[axis] + Margin, bounds.Max[axis] - Margin);
            if (low[axis] < min) place[axis] += min - low[axis];
            else if (high > max) place[axis] -= high - max;
        }
        element.LocalPosition = new(place, 0);
        KeepClear(element);
    }

    /// <summary>One of its corners or its middle covers something on the screen that catches the pointer.</summary>
    public static bool IsOnBoard(this RectTransform element)
    {
        var area = element.ScreenRect;
        Vector2[] points = [area.Center, area.Min, area.Max, new(area.Min.X, area.Max.Y), new(area.Max.X, area.Min.Y)];
        using var hits = ListPool<PointerHit>.Get();
        foreach (var point in points)
        {
            EventSystem.Current!.RaycastAll(point, hits);
            if (hits.Exists(hit => hit.Canvas is { Root.Space: not CanvasSpace.World }
                && !hit.Object!.Transform.IsChildOf(element)))
                return true;
        }
        return false;
    }

    /// <summary>It goes above what must stay in sight in the lower half of the screen, and below the rest of that.</summary>
    static void KeepClear(RectTransform element)
    {
        var middle = Screen.Size.Y / 2;
        // From the screen's edge inwards: past one it may come to lie on the next.
        foreach (var area in WrackleMobileControls.ShownAreas.OrderByDescending(area => MathF.Abs(area.Center.Y - middle)))
        {
            var box = element.ScreenRect;
            if (!box.Overlaps(area)) continue;
            var way = area.Center.Y < middle ? area.Max.Y + Margin - box.Min.Y : area.Min.Y - Margin - box.Max.Y;
            element.Position += Vector3.UnitY * way;
        }
    }
}

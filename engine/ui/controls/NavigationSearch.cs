using System.Numerics;

namespace Keel;

/// <summary>Finds the next control in a direction, as a player would point at it.</summary>
static class NavigationSearch
{
    /// <summary>Controls may touch or lap over each other a little and still be neighbours.</summary>
    const float Overlap = 6;

    /// <summary>A row, and a list, is followed for as long as it goes on: farther than anything on a screen.</summary>
    const float OtherRow = 1e5f;

    public static Selectable? Next(Selectable from, Vector2 direction, bool wraps, IReadOnlyList<Selectable> all)
    {
        var own = AreaOf(from, from);
        if (direction.Y != 0 && from.Column is var column && column != from)
        {
            var kept = AreaOf(column.NavigationArea);
            own = Rect.Between(new(kept.X, own.Y), new(kept.Max.X, own.Max.Y));
        }
        var window = CanvasGroup.NavigationHolder(from.Transform);
        var (list, row) = (from.GetInParents<ScrollView>(), RowOf(from));
        // The way out of a list begins at its edge, also where the selection was scrolled away.
        var shown = list.Exists() ? Within(AreaOf(list.Viewport), own) : own;
        Selectable? best = null, farthest = null;
        float nearest = float.MaxValue, behind = 0;
        foreach (var other in all)
        {
            if (ReferenceEquals(other, from) || !IsReachable(other) || !IsIn(window, other)) continue;
            if (direction.X != 0 && !ReferenceEquals(RowOf(other), row)) continue;
            var leavesList = list.Exists() && !other.Transform.IsChildOf(list.Transform);
            var start = leavesList ? shown : own;
            var area = ShownArea(other, from, list, direction);
            // From edge to edge, so that a long row's neighbour isn't the one with the nearest middle.
            var gap = Gap(start, direction.Y != 0 ? LineOf(other, from, area) : area);
            var aside = direction.X != 0 ? gap.Y : gap.X;
            var ahead = Ahead(from, start, other, area, direction);
            if (ahead > -Overlap)
            {
                var offset = Vector2.Abs(area.Center - start.Center);
                // Below a wide one begins the next row, though that row's second control lies nearer to its middle.
                if (direction.Y != 0) offset.X = MathF.Min(offset.X, MathF.Abs(area.X - start.X));
                var distance = ahead + aside * 3 + offset.Length() * 0.05f;
                // A long list goes on where it can't be seen, behind what stands below it.
                var leavesRow = direction.X != 0 ? aside > 0 : leavesList;
                if (leavesRow) distance += OtherRow;
                if (distance >= nearest) continue;
                (best, nearest) = (other, distance);
            }
            else if (wraps && aside == 0 && -ahead > behind) (farthest, behind) = (other, -ahead);
        }
        return best.Exists() ? best : farthest;
    }

    /// <summary>From edge to edge; less than nothing for what lies behind.</summary>
    static float Ahead(Selectable from, Rect start, Selectable other, Rect area, Vector2 direction)
    {
        // The buttons on a row that is itself a control come first from there, and beyond the last of them lies the row again.
        var (isWithin, isAround) = (other.Transform.IsChildOf(from.Transform), from.Transform.IsChildOf(other.Transform));
        if (!isWithin && !isAround) return EdgeOf(area, direction, -1) - EdgeOf(start, direction, 1);
        if (Vector2.Dot(area.Center - start.Center, direction) <= Overlap) return float.NegativeInfinity;
        return isWithin ? 0 : EdgeOf(area, direction, 1) - EdgeOf(start, direction, 1);
    }

    /// <summary>
    /// The line of the window that it stands in: up and down go to the next line, though its controls stand only at its end.
    /// </summary>
    static Rect LineOf(Selectable control, Selectable from, Rect area)
    {
        var line = control.Transform;
        while (line.Parent is { } parent && !from.Transform.IsChildOf(parent)) line = parent;
        return line is RectTransform { Parent: { } } rect && !ReferenceEquals(rect, control.Transform) ? AreaOf(rect) : area;
    }

    /// <summary>In the window that was shown last, if there is any.</summary>
    public static Selectable? First(IReadOnlyList<Selectable> all)
    {
        CanvasGroup? window = null;
        for (var i = all.Count - 1; i >= 0 && window is not { }; i--)
            if (IsReachable(all[i])) window = CanvasGroup.NavigationHolder(all[i].Transform);
        Selectable? best = null;
        var highest = float.MinValue;
        foreach (var control in all)
        {
            if (!IsReachable(control) || window is { } && !IsIn(window, control)) continue;
            var area = AreaOf(control.NavigationArea);
            var score = area.Max.Y - area.X * 0.1f;
            if (score <= highest) continue;
            (best, highest) = (control, score);
        }
        return best;
    }

    /// <summary>A list that only scrolls sideways: the selection enters and leaves it upwards and downwards.</summary>
    static ScrollView? RowOf(Selectable control) =>
        control.GetInParents<ScrollView>() is { Horizontal: true, Vertical: false } row ? row : null;

    static bool IsIn(CanvasGroup? window, Selectable control) =>
        ReferenceEquals(CanvasGroup.NavigationHolder(control.Transform), window);

    static bool IsReachable(Selectable control) =>
        control.Navigation.Mode != NavigationMode.None && control.IsInteractable() && control.Canvas is { IsShown: true };

    /// <summary>
    /// Of another list's rows only what can be seen: its first one may be half scrolled away. What is out of sight lies at the
    /// edge that hides it; on the way up or down at the list's far edge, behind all that is seen of it and before what stands
    /// beyond.
    /// </summary>
    static Rect ShownArea(Selectable control, Selectable from, ScrollView? ownList, Vector2 direction)
    {
        var area = AreaOf(control, from);
        if (control.GetInParents<ScrollView>() is not { } list || ReferenceEquals(list, ownList)) return area;
        var view = AreaOf(list.Viewport);
        return direction.X != 0 || view.Overlaps(area)
            ? Within(view, area)
            : area.Move(direction * (EdgeOf(view, direction, 1) - EdgeOf(area, direction, -1)));
    }

    /// <summary>What stands for a whole page does so from elsewhere: on the page it only stands for its line.</summary>
    static Rect AreaOf(Selectable control, Selectable from)
    {
        var area = control.NavigationArea;
        var isOnSamePage = !ReferenceEquals(area, control.RectTransform)
            && control.Transform.IsChildOf(area) && from.Transform.IsChildOf(area);
        return isOnSamePage ? LineOf(control, from, AreaOf(control.RectTransform)) : AreaOf(area);
    }

    static Rect AreaOf(RectTransform area)
    {
        var m = area.ToWorldMatrix;
        return Painter.BoundsOf(area.Rect, new(m.M11, m.M12, m.M21, m.M22, m.M41, m.M42));
    }

    /// <summary>Along the direction: the near edge for side -1, the far one for 1.</summary>
    static float EdgeOf(Rect area, Vector2 direction, int side) =>
        Vector2.Dot(area.Center, direction) + side * Vector2.Dot(area.Size / 2, Vector2.Abs(direction));

    static Rect Within(Rect view, Rect area) =>
        Rect.Between(Vector2.Clamp(area.Min, view.Min, view.Max), Vector2.Clamp(area.Max, view.Min, view.Max));

    static Vector2 Gap(Rect a, Rect b) => new(
        MathF.Max(0, MathF.Max(b.X - a.Max.X, a.X - b.Max.X)),
        MathF.Max(0, MathF.Max(b.Y - a.Max.Y, a.Y - b.Max.Y)));
}

namespace WrackleGame;

// From where a control is wanted to where there is room for it. All in the units of the safe area.
public sealed partial class WrackleMobileControls
{
    const float Margin = 7;

    /// <summary>A little less than the margin, so that a place exactly one margin away is free in spite of rounding.</summary>
    const float Clearance = 6.98f;

    /// <summary>A row rather breaks up than go farther from where it is looked for.</summary>
    const float FarthestForRow = 130;

    /// <summary>At the lower left, where the hand holds the device.</summary>
    static readonly Vector2 ReservedCorner = new(210, 166);
    static readonly Vector2 EditorTopBar = new(452, 64), EditorBottomBar = new(338, 66);

    readonly List<TouchControl> _placed = [];
    readonly List<Rect> _obstacles = [];
    readonly List<float> _candidateX = [], _candidateY = [];
    List<Rect> _nativeBounds = [], _lastNativeBounds = [];
    /// <summary>The open panel of a building, a drifter or whatever else is selected.</summary>
    Rect? _detail;
    bool _layoutMap;

    Rect RectOf(TouchControl control)
    {
        var (bounds, rect) = (_safeArea.Rect, control.RectTransform);
        return new(bounds.Min + bounds.Size * rect.AnchorMin - rect.Size / 2, rect.Size);
    }

    void UpdateNativeObstacles(bool isMap)
    {
        WrackleMobileNativeUI.GetTouchObstacles(_safeArea, _nativeBounds);
        var detail = WrackleMobileNativeUI.GetDetailBounds(_safeArea);
        if (isMap == _layoutMap && detail == _detail && _nativeBounds.SequenceEqual(_lastNativeBounds)) return;
        (_layoutMap, _detail) = (isMap, detail);
        (_nativeBounds, _lastNativeBounds) = (_lastNativeBounds, _nativeBounds);
        RefreshPositions();
    }

    /// <param name="preferred">Is placed first.</param>
    void RefreshPositions(TouchControl? preferred = null)
    {
        var bounds = _safeArea.Rect;
        if (bounds.Width < 1 || bounds.Height < 1) return;
        _placed.Clear();
        if (preferred.Exists()) ApplyPosition(preferred, bounds);
        foreach (var control in _controls)
            if (control != preferred) ApplyPosition(control, bounds);
        if (IsEditing) return;
        var unmoved = _controls.Where(control => !_positions.ContainsKey(control.Id));
        foreach (var row in unmoved.GroupBy(static control => control.Row))
            KeepInLine([.. row.OrderBy(control => control.DefaultCenter(bounds).X)], bounds);
    }

    /// <summary>What is in the way of one moves its whole row aside.</summary>
    void KeepInLine(TouchControl[] row, Rect bounds)
    {
        if (Array.TrueForAll(row, control => control.RectTransform.AnchorMin.Y.Near(row[0].RectTransform.AnchorMin.Y))) return;
        _placed.RemoveAll(row.Contains);
        CollectObstacles(row[0], bounds);
        var size = new Vector2(row.Sum(control => control.RectTransform.Width + Margin) - Margin, row[0].RectTransform.Height);
        var wanted = (row[0].DefaultCenter(bounds) + row[^1].DefaultCenter(bounds)) / 2;
        var center = FindFreeCenter(wanted, size, bounds);
        if (center.IsInRange(wanted, FarthestForRow) && IsFree(new Rect(center - size / 2, size).Grow(Clearance)))
        {
            var place = center - new Vector2(size.X / 2, 0);
            foreach (var control in row)
            {
                var half = new Vector2(control.RectTransform.Width / 2, 0);
                control.RectTransform.AnchorMin = control.RectTransform.AnchorMax = (place + half - bounds.Min) / bounds.Size;
                place += half * 2 + new Vector2(Margin, 0);
            }
        }
        _placed.AddRange(row);
    }

    void ApplyPosition(TouchControl control, Rect bounds)
    {
        var wanted = (IsEditing ? _draft : _positions).TryGetValue(control.Id, out var moved)
            ? bounds.Min + bounds.Size * moved
            : control.DefaultCenter(bounds);
        CollectObstacles(control, bounds);
        var center = FindFreeCenter(wanted, control.RectTransform.Size, bounds);
        control.RectTransform.AnchorMin = control.RectTransform.AnchorMax = (center - bounds.Min) / bounds.Size;
        _placed.Add(control);
    }

    void CollectObstacles(TouchControl control, Rect bounds)
    {
        _obstacles.Clear();
        _obstacles.Add(new(bounds.Min, ReservedCorner));
        if (control.Page == Page.Map == _layoutMap) _obstacles.AddRange(_lastNativeBounds);
        // The others hide under a panel, but a cable that was taken from that panel must still be confirmed or put away.
        if (control.Page == Page.Placement && _detail is { } detail) _obstacles.Add(detail);
        if (IsEditing)
        {
            _obstacles.Add(new(new(bounds.Center.X - EditorTopBar.X / 2, bounds.Max.Y - EditorTopBar.Y), EditorTopBar));
            _obstacles.Add(new(new(bounds.Center.X - EditorBottomBar.X / 2, bounds.Y), EditorBottomBar));
        }
        foreach (var other in _placed)
            if (other.CanShowWith(control) && (IsEditing || other.SharesToolWith(control))) _obstacles.Add(RectOf(other));
    }

    /// <summary>The nearest among the places that line up with an obstacle's edges; the wanted one when none is free.</summary>
    Vector2 FindFreeCenter(Vector2 wanted, Vector2 size, Rect bounds)
    {
        FindCandidates(_candidateX, axis: 0);
        FindCandidates(_candidateY, axis: 1);
        var clamped = new Vector2(_candidateX[0], _candidateY[0]);
        var (best, nearest) = (clamped, float.PositiveInfinity);
        foreach (var x in _candidateX)
            foreach (var y in _candidateY)
            {
                var center = new Vector2(x, y);
                var distance = Vector2.DistanceSquared(center, clamped);
                if (distance < nearest && IsFree(new Rect(center - size / 2, size).Grow(Clearance)))
                    (best, nearest) = (center, distance);
            }
        return best;

        void FindCandidates(List<float> candidates, int axis)
        {
            var room = size[axis] / 2 + Margin;
            var (least, most) = (bounds.Min[axis] + room, bounds.Max[axis] - room);
            candidates.Clear();
            candidates.Add(Clamp(wanted[axis], least, most));
            foreach (var obstacle in _obstacles)
            {
                candidates.Add(Clamp(obstacle.Min[axis] - room, least, most));
                candidates.Add(Clamp(obstacle.Max[axis] + room, least, most));
            }
        }
    }

    // On a screen too small for the control the bounds cross.
    static float Clamp(float value, float least, float most) => MathF.Max(least, MathF.Min(value, most));

    bool IsFree(Rect box)
    {
        foreach (var obstacle in _obstacles)
            if (obstacle.Overlaps(box)) return false;
        return true;
    }
}

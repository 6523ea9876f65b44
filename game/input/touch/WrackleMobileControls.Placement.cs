namespace WrackleGame;

// From where a control is wanted to the nearest place that is free. All in the units of the safe area.
public sealed partial class WrackleMobileControls
{
    const float Margin = 7;

    /// <summary>A little less than the margin, so that a place exactly one margin away is free in spite of rounding.</summary>
    const float Clearance = 6.98f;

    /// <summary>The corner at the lower left, where the hand holds the device.</summary>
    static readonly Vector2 ReservedCorner = new(210, 166);
    static readonly Vector2 EditorTopBar = new(452, 64), EditorBottomBar = new(338, 66);

    readonly List<TouchControl> _placed = [];
    readonly List<Rect> _obstacles = [];
    readonly List<float> _candidateX = [], _candidateY = [];
    List<Rect> _nativeBounds = [], _lastNativeBounds = [];
    bool _layoutMap;

    void UpdateNativeObstacles(bool isMap)
    {
        WrackleMobileNativeUI.GetTouchObstacles(_safeArea, _nativeBounds);
        if (isMap == _layoutMap && _nativeBounds.SequenceEqual(_lastNativeBounds)) return;
        _layoutMap = isMap;
        (_nativeBounds, _lastNativeBounds) = (_lastNativeBounds, _nativeBounds);
        RefreshPositions();
    }

    /// <summary>The one that the player moved last comes first, and those that he never moved make room for all others.</summary>
    void RefreshPositions()
    {
        var bounds = _safeArea.Rect;
        if (bounds.Width < 1 || bounds.Height < 1) return;
        _placed.Clear();
        foreach (var control in _controls.OrderByDescending(control => Places.IndexOf(control.Id)))
            ApplyPosition(control, bounds);
    }

    void ApplyPosition(TouchControl control, Rect bounds)
    {
        CollectObstacles(control, bounds);
        var rect = control.RectTransform;
        var wanted = Places.TryGetValue(control.Id, out var moved)
            ? bounds.Min + bounds.Size * moved
            : control.DefaultCenter(bounds);
        rect.AnchorMin = rect.AnchorMax = (FindFreePlace(wanted, rect.Size / 2, bounds) - bounds.Min) / bounds.Size;
        _placed.Add(control);
    }

    void CollectObstacles(TouchControl control, Rect bounds)
    {
        _obstacles.Clear();
        _obstacles.Add(new(bounds.Min, ReservedCorner));
        _obstacles.Add(TouchPrompt.Room(isMap: control.Page == Page.Map).Move(new(bounds.Max.X, bounds.Y)));
        if (control.Page == Page.Map == _layoutMap) _obstacles.AddRange(_lastNativeBounds);
        if (IsEditing)
        {
            _obstacles.Add(new(new(bounds.Center.X - EditorTopBar.X / 2, bounds.Max.Y - EditorTopBar.Y), EditorTopBar));
            _obstacles.Add(new(new(bounds.Center.X - EditorBottomBar.X / 2, bounds.Y), EditorBottomBar));
        }
        foreach (var other in _placed.Where(other => other.CanShowWith(control)))
        {
            var rect = other.RectTransform;
            _obstacles.Add(new(bounds.Min + bounds.Size * rect.AnchorMin - rect.Size / 2, rect.Size));
        }
    }

    /// <summary>
    /// Finds a control's place among those that line up with an obstacle's edges; where it is wanted, if none is free.
    /// </summary>
    Vector2 FindFreePlace(Vector2 wanted, Vector2 half, Rect bounds)
    {
        FindCandidates(_candidateX, axis: 0);
        FindCandidates(_candidateY, axis: 1);
        var clamped = new Vector2(_candidateX[0], _candidateY[0]);
        var (best, nearest) = (clamped, float.PositiveInfinity);
        foreach (var x in _candidateX)
            foreach (var y in _candidateY)
            {
                var place = new Vector2(x, y);
                var distance = Vector2.DistanceSquared(place, clamped);
                if (distance < nearest && IsFree(place, half)) (best, nearest) = (place, distance);
            }
        return best;

        void FindCandidates(List<float> candidates, int axis)
        {
            var reach = half[axis] + Margin;
            var (least, most) = (bounds.Min[axis] + reach, bounds.Max[axis] - reach);
            candidates.Clear();
            Add(wanted[axis]);
            foreach (var obstacle in _obstacles)
            {
                Add(obstacle.Min[axis] - reach);
                Add(obstacle.Max[axis] + reach);
            }

            // On a screen too small for it the bounds cross.
            void Add(float place) => candidates.Add(MathF.Max(least, MathF.Min(place, most)));
        }
    }

    bool IsFree(Vector2 place, Vector2 half)
    {
        var room = new Rect(place - half, half * 2).Grow(Clearance);
        foreach (var obstacle in _obstacles)
            if (obstacle.Overlaps(room)) return false;
        return true;
    }
}

namespace WrackleGame;

// From where a control is wanted to where there is room for it. All in the units of the safe area.
public sealed partial class WrackleMobileControls
{
    const float Margin = 7;

    /// <summary>A little less than the margin, so that a place exactly one margin away is free in spite of rounding.</summary>
    const float Clearance = 6.98f;

    /// <summary>At the lower left, where the hand holds the device.</summary>
    static readonly Vector2 ReservedCorner = new(210, 166);
    static readonly Vector2 EditorTopBar = new(452, 64), EditorBottomBar = new(338, 66);

    readonly List<TouchControl> _placed = [];
    readonly List<Rect> _obstacles = [];
    readonly List<float> _candidateX = [], _candidateY = [];
    List<Rect> _nativeBounds = [], _lastNativeBounds = [];
    /// <summary>The open panel of a building, a drifter or whatever else is selected.</summary>
    Rect? _detail;
    /// <summary>Those in its way, with all that stand together with them.</summary>
    readonly HashSet<TouchControl> _covered = [];
    /// <summary>
    /// How far each block of a tool's controls has made room. There they stay until the player turns to something else or closes
    /// the panel, because he presses them again and again.
    /// </summary>
    readonly Dictionary<(Page, Vector2), Vector2> _shifts = [];
    (bool IsMap, CursorProperties? Tool)? _layoutMode;
    /// <summary>A box that opens swings: nothing gives way to it for good until it stands still.</summary>
    bool _isAtRest;

    Rect RectOf(TouchControl control)
    {
        var (bounds, rect) = (_safeArea.Rect, control.RectTransform);
        return new(bounds.Min + bounds.Size * rect.AnchorMin - rect.Size / 2, rect.Size);
    }

    void UpdateNativeObstacles(bool isMap)
    {
        // The player arranges the controls for the whole game, and not for what happens to be open.
        WrackleMobileNativeUI.GetTouchObstacles(_safeArea, _nativeBounds, onlyBars: IsEditing);
        var detail = IsEditing ? null : WrackleMobileNativeUI.GetDetailBounds(_safeArea);
        var mode = (isMap, GameManager.CursorManager?.Properties);
        var hasTurned = mode != _layoutMode;
        var isUrgent = hasTurned || detail != _detail;
        var wasAtRest = _isAtRest;
        _isAtRest = !isUrgent && _nativeBounds.SequenceEqual(_lastNativeBounds);
        var hasClosed = _detail is not null && detail is null;
        if (hasTurned || hasClosed) _shifts.Clear();
        (_layoutMode, _detail) = (mode, detail);
        (_nativeBounds, _lastNativeBounds) = (_lastNativeBounds, _nativeBounds);
        if (isUrgent || _isAtRest && !wasAtRest) RefreshPositions();
    }

    /// <param name="preferred">Is placed first.</param>
    void RefreshPositions(TouchControl? preferred = null)
    {
        var bounds = _safeArea.Rect;
        if (bounds.Width < 1 || bounds.Height < 1) return;
        _placed.Clear();
        _covered.Clear();
        if (preferred.Exists()) Place([preferred], bounds);
        // What the player has put somewhere stands for itself.
        var isSingle = _controls.Where(control => IsEditing || _layoutMode?.Tool is not { } tool || control.Serves(tool))
            .ToLookup(control => Places.ContainsKey(control.Id));
        foreach (var control in isSingle[true])
            if (control != preferred) Place([control], bounds);
        foreach (var block in isSingle[false].GroupBy(static control => control.Block))
        {
            var shift = Place([.. block], bounds, IsEditing ? default : _shifts.GetValueOrDefault(block.Key));
            if (_isAtRest && !IsEditing && block.Key is (Page.Placement, _)) _shifts[block.Key] = shift;
        }
        if (IsEditing) ShowKeptAreas();
    }

    /// <summary>What is in the way of one moves them all, so that none takes the place of another under the finger.</summary>
    /// <param name="shift">How far aside they stand already. There they stay while there is room.</param>
    /// <returns>How far aside they stand now.</returns>
    Vector2 Place(TouchControl[] block, Rect bounds, Vector2 shift = default)
    {
        CollectObstacles(block, bounds);
        var wanted = Array.ConvertAll(block, control => WantedRect(control, bounds));
        shift += FindFreeShift(Array.ConvertAll(wanted, rect => rect.Move(shift)), bounds);
        foreach (var (control, rect) in block.Zip(wanted))
            control.RectTransform.AnchorMin = control.RectTransform.AnchorMax = (rect.Center + shift - bounds.Min) / bounds.Size;
        _placed.AddRange(block);
        if (_detail is { } detail && Array.Exists(block, control => detail.Overlaps(RectOf(control)))) _covered.UnionWith(block);
        return shift;
    }

    Rect WantedRect(TouchControl control, Rect bounds)
    {
        var center = Places.TryGetValue(control.Id, out var moved)
            ? bounds.Min + bounds.Size * moved
            : control.DefaultCenter(bounds);
        return new(center - control.RectTransform.Size / 2, control.RectTransform.Size);
    }

    /// <summary>For the hand, and for the game's own bars.</summary>
    IEnumerable<Rect> KeptAreas(Page page)
    {
        yield return new(_safeArea.Rect.Min, ReservedCorner);
        if (page == Page.Map != _layoutMode is { IsMap: true }) yield break;
        foreach (var bar in _lastNativeBounds) yield return bar;
    }

    void CollectObstacles(TouchControl[] block, Rect bounds)
    {
        var page = block[0].Page;
        _obstacles.Clear();
        _obstacles.AddRange(KeptAreas(page));
        // The others hide under a panel, but a cable that was taken from that panel must still be confirmed or put away.
        // It may grow downwards with what is done there.
        if (page == Page.Placement && _detail is { } detail)
            _obstacles.Add(Rect.Between(detail.Min with { Y = bounds.Y }, detail.Max));
        if (IsEditing)
        {
            _obstacles.Add(new(new(bounds.Center.X - EditorTopBar.X / 2, bounds.Max.Y - EditorTopBar.Y), EditorTopBar));
            _obstacles.Add(new(new(bounds.Center.X - EditorBottomBar.X / 2, bounds.Y), EditorBottomBar));
        }
        foreach (var other in _placed)
            if (other.CanShowWith(block[0])) _obstacles.Add(RectOf(other));
    }

    /// <summary>The nearest among the places that line up with an obstacle's edges; none when no such place is free.</summary>
    Vector2 FindFreeShift(Rect[] wanted, Rect bounds)
    {
        var box = wanted.Aggregate(static (all, rect) => all.Include(rect));
        FindCandidates(_candidateX, axis: 0);
        FindCandidates(_candidateY, axis: 1);
        var clamped = new Vector2(_candidateX[0], _candidateY[0]);
        var (best, nearest) = (clamped, float.PositiveInfinity);
        foreach (var x in _candidateX)
            foreach (var y in _candidateY)
            {
                var shift = new Vector2(x, y);
                var distance = Vector2.DistanceSquared(shift, clamped);
                if (distance < nearest && IsFree(wanted, shift)) (best, nearest) = (shift, distance);
            }
        return best;

        void FindCandidates(List<float> candidates, int axis)
        {
            var (least, most) = (bounds.Min[axis] + Margin - box.Min[axis], bounds.Max[axis] - Margin - box.Max[axis]);
            candidates.Clear();
            candidates.Add(Clamp(0, least, most));
            foreach (var obstacle in _obstacles)
            {
                candidates.Add(Clamp(obstacle.Min[axis] - Margin - box.Max[axis], least, most));
                candidates.Add(Clamp(obstacle.Max[axis] + Margin - box.Min[axis], least, most));
            }
        }
    }

    // On a screen too small for them the bounds cross.
    static float Clamp(float value, float least, float most) => MathF.Max(least, MathF.Min(value, most));

    bool IsFree(Rect[] wanted, Vector2 shift)
    {
        foreach (var rect in wanted)
        {
            var room = rect.Move(shift).Grow(Clearance);
            foreach (var obstacle in _obstacles)
                if (obstacle.Overlaps(room)) return false;
        }
        return true;
    }
}

namespace WrackleGame;

// The ghost of the line, and whether it may be built.
public partial class LineConstructionCursorProperties
{
    /// <summary>A walkway that is shorter than this takes itself away again.</summary>
    const float ShortestSegment = 1;

    /// <summary>
    /// In widths of the line, enough for 45 degrees. Any farther out, a corner would lie behind buildings that aren't in its way.
    /// </summary>
    const float FarthestCorner = 1.42f;

    List<WalkwayScalable> _scalables = [];

    /// <summary>The template nearest to the length; of equally near ones the first.</summary>
    public WalkwaySegment ReturnSegment(float length) => _segments.MinBy(segment => MathF.Abs(segment.Length - length))!;

    /// <summary>True when a click would build the line.</summary>
    protected bool UpdateLinePreview(bool snap)
    {
        Aim(snap);
        UpdateSegment(ReturnSegment(WantedLength));
        PoseSegment();

        var (end, segment) = (_endWaypointPreview!, _segmentPreview!);
        if (!end.IsHooked) end.UpdateCanBePlaced(needsHook: false, checkFreeformBlockers: !snap);
        if (WantedLength < ShortestSegment) segment.SetFault(PlacementFault.TooShort);
        else if (!WorldManager.IsInConstructionRadius(segment.Transform.Position)) segment.SetFault(PlacementFault.TooFar);
        else if (FindCrossedOutline() is { } crossed) segment.SetFault(PlacementFault.Obstructed, crossed);
        else segment.SetFault(PlacementFault.None);

        var canPay = ResourceManager.AreCommunityResourcesAvailable(_requiredResources) && TownCanTake(_currentSegment!);
        end.SetValid(canPay && (end.IsHooked || end.CanPlace));
        segment.SetValid(canPay && segment.CanPlace);
        var faulty = segment.CanPlace && !end.IsHooked ? end : segment;
        Tooltip?.Explain(end.Transform.Position, canPay ? faulty.Fault : WhyTownCannotPay(), faulty.Obstruction);
        return end.IsValid && segment.IsValid;
    }

    PlacementFault WhyTownCannotPay() =>
        BuildableOf(_currentSegment!).Properties.IsTooHeavy || _buildable.Properties.IsTooHeavy
            ? PlacementFault.TooHeavy
            : PlacementFault.LacksGoods;

    void UpdateSegment(WalkwaySegment template)
    {
        if (template == _currentSegment) return;
        var isLonger = !_currentSegment.Exists() || template.Length >= _currentSegment.Length;
        AudioManager.PlayOneShot(isLonger ? _increaseLengthEvent : _decreaseLengthEvent, _endWaypointPreview!.Transform);
        _currentSegment = template;
        RemoveConstructionPreview(ref _segmentPreview);
        _segmentPreview = CreateConstructionVisual(BuildableOf(template), -1);
        _scalables = _segmentPreview.Visual.GetAllInChildren<WalkwayScalable>(includeInactive: true);
        ShowCost();
    }

    /// <summary>Until the player aims, that of the shortest, which the menu asks for too.</summary>
    void ShowCost()
    {
        if (IsPaidFor) return;
        var shown = _currentSegment.OrNull() ?? _segments.MinBy(segment => segment.Length)!;
        Tooltip?.EnableTooltip(BuildableOf(shown).Properties, amount: 1);
    }

    /// <summary>It hangs between its ends as the walkway will, and rides the waves with them.</summary>
    void PoseSegment()
    {
        var (end, segment) = (_endWaypointPreview!, _segmentPreview!);
        var direction = LineDirection.Near(Vector2.Zero) ? Vector2.UnitY : LineDirection;
        end.Transform.Rotation = Angles.LookRotation(direction.Vector3TopDown(0));

        var endHeight = end.IsHooked
            ? ReturnDeckHeight(end.Hookable!)
            : end.Transform.Position.Y + _buildable.Get<Hookable>()!.HookHeightOffset;
        var from = _startPosition.Vector3TopDown(ReturnDeckHeight(_startWaypointPreview!.Hookable!));
        var to = _endPosition.Vector3TopDown(endHeight);
        segment.Transform.SetLocalPose((from + to) / 2, WrackleGame.PointsToRotation(from, to));
        segment.Boundary.SetSize(_buildable.Properties.Width, WantedLength / 2);
        WalkwayScalable.SetZScale(_scalables, WantedLength / _currentSegment!.Length);
    }

    static float ReturnDeckHeight(Hookable hookable) =>
        hookable.Buildable.SpawnedVisual.Transform.Position.Y + hookable.HookHeightOffset;

    /// <summary>
    /// Tries both long sides and one diagonal. Where the line meets an edge askew, the corner that would dig into the deck is
    /// moved out along that edge.
    /// </summary>
    Polygon? FindCrossedOutline()
    {
        var (start, end) = (_startWaypointPreview!, _endWaypointPreview!);
        var startEdge = start.Hookable!.RotateAroundHook ? null : start.Hook;
        var endEdge = end.IsHooked ? end.Hook : null;
        var right = -LineDirection.ReturnPerpendicularVector() * _currentSegment!.Width;
        var (startRight, startLeft) = (CornerAt(_startPosition, startEdge, right), CornerAt(_startPosition, startEdge, -right));
        var (endRight, endLeft) = (CornerAt(_endPosition, endEdge, right), CornerAt(_endPosition, endEdge, -right));
        foreach (var polygon in Buildable.BlockingPolygons)
        {
            polygon.Update(checkPosition: true);
            if (polygon.ReturnIsLineIntersecting(startLeft, endLeft) || polygon.ReturnIsLineIntersecting(startRight, endRight))
                return polygon;
            if (polygon.ReturnIsLineIntersecting(startLeft, endRight)) return polygon;
        }
        return null;
    }

    /// <param name="side">From the line's middle to one of its long sides.</param>
    static Vector2 CornerAt(Vector2 lineEnd, Hookable.Hook? edge, Vector2 side)
    {
        if (edge is null || Vector2.Dot(side, edge.Forward.Vector2TopDown()) <= 0) return lineEnd + side;
        var along = edge.Right.Vector2TopDown();
        var share = Vector2.Dot(along, side.Direction());
        return lineEnd + along * side.Length() * Math.Clamp(1 / share, -FarthestCorner, FarthestCorner);
    }
}

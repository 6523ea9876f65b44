namespace WrackleGame;

/// <summary>
/// The tool that lays cables. A click on a connector in reach joins the two, and the cable goes on from there while it has a
/// free slot and somewhere to lead.
/// </summary>
public class EnergyGridConnectCursorProperties : CursorProperties
{
    /// <summary>How far the shortest line's control point hangs down; at full range the line is taut.</summary>
    [Authored] float _lowestPoint = 10;
    /// <summary>The fewest and the most points of the line.</summary>
    [Authored] RangedInt _segmentSize = new(11, 21);
    [Authored] LineRenderer _lineRendererPrefab = null!;
    [Authored] Color _outOfRangeColor = Color.White, _inRangeColor = Color.White;
    [Authored] SoundEvent? _connectEvent;
    /// <summary>Why none can start at a building site.</summary>
    [Authored] public TermRef NotFinished;

    readonly List<EnergyGridConnector> _componentsInRadius = [];
    EnergyGridConnector? _component;
    uint? _componentConnectIndex;
    LineRenderer? _lineRenderer;

    /// <summary>Where the cable in hand starts.</summary>
    public EnergyGridConnector? Source => _component;

    /// <summary>The connectors that could take the cable in hand.</summary>
    public IReadOnlyList<EnergyGridConnector> Candidates => _componentsInRadius;

    static float Range => BuildableSettings.Current.CableLinkRange;

    /// <summary>Takes the tool in hand, with a cable that starts at the connector.</summary>
    public void Start(EnergyGridConnector component, uint? index = null)
    {
        if (GameManager.CursorManager is not { } cursor) return;
        // A cable already in hand is put away first, while it still knows its own start.
        cursor.Deactivate(cancelled: true);
        // A cable leads to any side of its building, also to where the building's panel is.
        Selector.DeselectAll();
        Initialize(component, index);
        cursor.Activate(this);
    }

    /// <param name="index">The slot for the first cable; else, and for those that follow, the first free one.</param>
    public void Initialize(EnergyGridConnector component, uint? index = null) =>
        (_component, _componentConnectIndex) = (component, index);

    public override void Activate()
    {
        _componentsInRadius.Clear();
        if (!_lineRenderer.Exists()) _lineRenderer = _lineRendererPrefab.Instantiate();
        _lineRenderer.Enabled = true;
        UpdateLineRenderer(target: null);
        UpdateComponentsInRange();
        GameEventDispatcher.AddListener(GameEventType.EnergyGridsUpdated, OnEnergyGridsUpdated);
        UIManager.AddCtlmapActionInfoToContext(this, Interact, Cancel);
    }

    public override void UpdateCursor(CursorManager cursor)
    {
        if (!_component.Exists() || !_component.CanConnect())
        {
            End(cursor);
            return;
        }
        var hovered = WrackleInputManager.IsPointerOffWorld ? null
            : cursor.FindBuiltSelectionLink().OrNull()?.GetInParents<EnergyGridConnector>();
        var target = hovered.Exists() && _componentsInRadius.Contains(hovered) ? hovered : null;
        var fault = FindFault(hovered);
        // Most of a building may lie within the ring, though its plug doesn't.
        UpdateLineRenderer(fault == PlacementFault.OutOfReach ? hovered : target);
        _lineRenderer!.Enabled = !CursorManager.HasJustDone;
        BuildablePreviewTooltip.Instance?.Explain(
            CursorManager.BuildingPosition, fault, name: hovered.OrNull()?.Name, isBelow: true);
        if (target.Exists() && GetInteract()) Connect(target, cursor);
    }

    public override void DeactivateImmediately()
    {
        if (_lineRenderer.Exists()) _lineRenderer.Enabled = false;
        DisableHighlights();
        GameEventDispatcher.RemoveListener(GameEventType.EnergyGridsUpdated, OnEnergyGridsUpdated);
        UIManager.DisableCtlmapActionInfoContext(this);
        // The tool outlives the town.
        _component = null;
        _componentsInRadius.Clear();
    }

    public void Connect(EnergyGridConnector other, CursorManager cursor)
    {
        if (!_component.Exists() || !_component.CanConnect() || !IsCandidate(other)) return;
        if (_componentConnectIndex is { } slot && _component.CanConnect(slot))
            EnergyGrid.ConnectWithIndex(_component, slot, other);
        else EnergyGrid.Connect(_component, other);
        AudioManager.PlayOneShot(_connectEvent);
        DisableHighlights();
        Initialize(other);
        CursorManager.TellDone();
        UpdateComponentsInRange();
        if (!other.CanConnect() || _componentsInRadius.Count == 0) End(cursor);
    }

    protected virtual void End(CursorManager cursor) => cursor.Deactivate(cancelled: false);

    void OnEnergyGridsUpdated(GameEvent? gameEvent) => UpdateComponentsInRange();

    void UpdateComponentsInRange()
    {
        DisableHighlights();
        _componentsInRadius.Clear();
        if (!_component.Exists()) return;
        _componentsInRadius.AddRange(EnergyGridManager.Grids.SelectMany(grid => grid.Links).Where(IsCandidate));
        foreach (var candidate in _componentsInRadius) HighlightManager.HighlightObject(candidate.OutlineRenderer);
        QuickConnecting.ShowParticles(_componentsInRadius.Contains);
        EnergyRangeCircleWaveHighlighter.ShowAround(_component.ConnectionTransform.Position);
    }

    /// <summary>Why a click here would join nothing.</summary>
    PlacementFault FindFault(EnergyGridConnector? hovered)
    {
        if (!hovered.Exists() || hovered == _component)
            return _componentsInRadius.Count > 0 ? PlacementFault.NoPlug : PlacementFault.NothingInReach;
        if (_componentsInRadius.Contains(hovered)) return PlacementFault.None;
        if (hovered.IsConnected(_component!)) return PlacementFault.AlreadyJoined;
        if (!hovered.IsFinished) return PlacementFault.NotFinished;
        return hovered.HasFreePlug ? PlacementFault.OutOfReach : PlacementFault.NoFreePlug;
    }

    bool IsCandidate(EnergyGridConnector other) =>
        other != _component && other.Exists() && other.CanConnect() && !other.IsConnected(_component!)
            && _component!.Reaches(other.ConnectionTransform.Position);

    void DisableHighlights()
    {
        foreach (var connector in _componentsInRadius.Append(_component))
            if (connector.Exists()) HighlightManager.ResetHighlight(connector.OutlineRenderer);
        QuickConnecting.HideParticles();
        EnergyRangeCircleWaveHighlighter.Hide();
    }

    void UpdateLineRenderer(EnergyGridConnector? target)
    {
        if (CameraController.MainCamera is not { } camera) return;
        var start = _component!.ConnectionTransform.Position;
        var depth = Vector3.Distance(camera.Transform.Position, start);
        var pointer = camera.ScreenToWorld(new(WrackleInputManager.MousePosition, depth));
        UpdateLineSegments(start, target.Exists() ? target.ConnectionTransform.Position : pointer);
        _lineRenderer!.Tint = target.Exists() && _componentsInRadius.Contains(target) ? _inRangeColor : _outOfRangeColor;
        _lineRenderer.Width = 1.4f * EnergyGridConnection.ReturnHighlightWidth(start);
    }

    void UpdateLineSegments(Vector3 start, Vector3 end)
    {
        var tautness = Math.Min(start.DistanceToLeveled(end) / Range, 1);
        if (tautness >= 1) end = start + (end - start).Direction() * new Vector2(start.Y - Math.Max(end.Y, 0), Range).Length();
        var control = (start + end) / 2 - Vector3.UnitY * _lowestPoint * (1 - tautness);
        var count = Math.Clamp(
            Numbers.RoundToInt(Range - Vector3.Distance(start, end)), _segmentSize.Minimum, _segmentSize.Maximum) | 1;
        Span<Vector3> points = stackalloc Vector3[count];
        for (var i = 0; i < count; i++) points[i] = Bezier.CalculateQuadraticBezierPoint((float)i / count, start, control, end);
        points[^1] = end;
        _lineRenderer!.SetPoints(points);
    }
}

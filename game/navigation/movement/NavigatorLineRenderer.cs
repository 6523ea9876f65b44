/*
 * Rebuilds the line whenever the navigator's frame update calls in: from the navigator, through
 * the points that the path adds, to the target. It stays off until EnablePathVisuals turns it on,
 * and for good where no LineRenderer component was found.
 */
using System.Runtime.InteropServices;

namespace WrackleGame;

/// <summary>Draws the way ahead of a drifter or boat whose panel is open.</summary>
public sealed class NavigatorLineRenderer
{
    static readonly Vector3 EndLift = new(0, 0.25f, 0), NodeLift = Vector3.UnitY;

    readonly Navigator _navigator;
    readonly LineRenderer? _lineRenderer;
    readonly List<Vector3> _linePath = [];
    /// <summary>
    /// Becomes true only once the renderer is known to exist, so UpdateLineRenderer uses that
    /// without another check.
    /// </summary>
    bool _displayPath;

    public NavigatorLineRenderer(Navigator navigator)
    {
        _navigator = navigator;
        _lineRenderer = navigator.Get<LineRenderer>();
        if (_lineRenderer.Exists()) _lineRenderer.IsLocal = false;
        EnablePathVisuals(false);
    }

    public void EnablePathVisuals(bool enabled)
    {
        if (!_lineRenderer.Exists()) return;
        _lineRenderer.Enabled = _displayPath = enabled;
        if (!enabled) ClearLineRenderer();
    }

    public void UpdateLineRenderer(ITarget? target, NavigatorPathBase? path)
    {
        if (!_displayPath) return;
        // While a path is still being calculated the line is emptied, not left on the old way.
        var isUnderWay = _navigator.State is NavigatorState.Navigating or NavigatorState.Transitioning;
        if (!isUnderWay || path is null || !target.Exists())
        {
            ClearLineRenderer();
            return;
        }
        _linePath.Clear();
        _linePath.Add(_navigator.Position + EndLift);
        path.PopulateLineRenderer(_linePath, NodeLift);
        // A building is reached at its door; the line would run on through its walls.
        if (target.Tag != "Construction") _linePath.Add(target.ReturnPosition() + EndLift);
        // The span is a view into the list's own storage, so the list mustn't change size while it
        // is read.
        _lineRenderer!.SetPoints(CollectionsMarshal.AsSpan(_linePath));
    }

    public void ClearLineRenderer() => _lineRenderer.OrNull()?.SetPoints([]);
}

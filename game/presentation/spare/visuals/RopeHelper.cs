/*
 * Each frame while UpdateRope is set, or when AlignRope is called, places, scales and turns the
 * object from the two points' world positions.
 */
namespace WrackleGame;

/// <summary>Stretches a rope's model, which lies along +z, between two points.</summary>
public sealed class RopeHelper : Component
{
    public enum Pivot { Center = 0, RopeEnd = 1 }

    [Authored] Transform? _firstPoint, _secondPoint;
    [Authored] Pivot _pivot;

    /// <summary>Of the model as it was made.</summary>
    [Authored, Limit(0.01)] float _ropeLength = 2;
    [Authored] public bool UpdateRope = true;

    bool _hasWarned;

    protected override void OnFrame()
    {
        if (UpdateRope) AlignRope();
    }

    public void AlignRope()
    {
        if (!_firstPoint.Exists() || !_secondPoint.Exists())
        {
            // If both are missing, only the first is named, and later calls stay silent.
            var missing = _firstPoint.Exists() ? "second" : "first";
            if (!_hasWarned) Debugger.Warning($"No transform set for the {missing} point for this helper.", this);
            _hasWarned = true;
            return;
        }
        var (from, to) = (_firstPoint.Position, _secondPoint.Position);
        Transform.Position = _pivot == Pivot.RopeEnd ? from : (from + to) / 2;
        // At scale 1 the model spans _ropeLength, so points 6 apart with a length of 2 give a z
        // scale of 3.
        Transform.LocalScale = new(1, 1, Vector3.Distance(from, to) / _ropeLength);
        Transform.Rotation = Angles.LookRotation(to - from);
    }
}

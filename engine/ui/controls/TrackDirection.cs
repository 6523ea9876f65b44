/*
 * Translates a track's direction into what the controls calculate with: an index into a vector's
 * components, whether the value grows against that axis, and the sign of a key's move.
 */
namespace Keel;

/// <summary>Towards the higher value.</summary>
public enum TrackDirection { LeftToRight, RightToLeft, BottomToTop, TopToBottom }

static class TrackDirections
{
    public static int Axis(this TrackDirection direction) =>
        direction is TrackDirection.LeftToRight or TrackDirection.RightToLeft ? 0 : 1;

    public static bool IsReversed(this TrackDirection direction) =>
        direction is TrackDirection.RightToLeft or TrackDirection.TopToBottom;

    /// <summary>1 towards the higher value, -1 towards the lower one, 0 for the other axis.</summary>
    public static int StepOf(this TrackDirection direction, MoveDirection move)
    {
        // Axis 2 matches no track, so other moves give 0. Up on a TopToBottom track is (1, 1) and
        // comes out as -1.
        var (axis, step) = move switch
        {
            MoveDirection.Left => (0, -1),
            MoveDirection.Right => (0, 1),
            MoveDirection.Down => (1, -1),
            MoveDirection.Up => (1, 1),
            _ => (2, 0),
        };
        return axis != direction.Axis() ? 0 : direction.IsReversed() ? -step : step;
    }
}

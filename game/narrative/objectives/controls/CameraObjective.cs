/*
 * Adds up manual camera input until a minimum is reached. The base class holds the total and the
 * listening, and the subclasses for moving, rotating and zooming supply the event type, the
 * minimum, the credit for earlier input and the amount to read from an event. The total starts
 * from that credit on each Initialize.
 */
namespace WrackleGame;

/// <summary>The player works the camera by hand, until it adds up to a minimum.</summary>
public abstract class CameraObjective : QuestObjectiveBase
{
    float _total;

    protected abstract GameEventType EventType { get; }
    protected abstract float Minimum { get; }

    /// <summary>What counts of all that the player did before.</summary>
    protected abstract float Previous { get; }

    public override bool IsCompleted() => base.IsCompleted() || _total >= Minimum;

    public override void Initialize()
    {
        // Set before the completion check, because IsCompleted reads the total.
        _total = Previous;
        if (InitializeIsCompleted()) return;
        // The condition itself does the adding, so it has to run exactly once per event. Amounts
        // count without their sign: 30 one way and 20 back make 50, which passes a minimum of 45.
        CompleteOn<CameraGameEvent>(EventType, change => (_total += MathF.Abs(AmountOf(change))) >= Minimum);
    }

    protected abstract float AmountOf(CameraGameEvent change);
}

public sealed class MoveCameraObjective : CameraObjective
{
    [Authored] float _minimumDistance = 10;
    [Authored] bool _includePreviousMovements;

    protected override GameEventType EventType => GameEventType.ManualCameraMovement;
    protected override float Minimum => _minimumDistance;
    /// <summary>
    /// Earlier movement counts in part as well: 6 moved before leaves 4 of a minimum of 10.
    /// </summary>
    protected override float Previous => _includePreviousMovements ? GameManager.GameStatsManager.TotalCameraMovedDistance : 0;

    public override string GetNonLocalizedDescription() => "Move Camera";

    protected override float AmountOf(CameraGameEvent change) => change.DistanceMoved;
}

public sealed class RotateCameraObjective : CameraObjective
{
    [Authored] float _minimumRotation = 45;
    [Authored] bool _includePreviousRotations;

    protected override GameEventType EventType => GameEventType.ManualCameraRotation;
    protected override float Minimum => _minimumRotation;
    protected override float Previous => _includePreviousRotations ? GameManager.GameStatsManager.TotalCameraRotationChanges : 0;

    public override string GetNonLocalizedDescription() => "Rotate Camera";

    protected override float AmountOf(CameraGameEvent change) => change.Rotation;
}

public sealed class ZoomCameraObjective : CameraObjective
{
    [Authored] float _minimumZoom = 0.5f;
    [Authored] bool _includePreviousZooms;

    protected override GameEventType EventType => GameEventType.ManualCameraZoom;
    protected override float Minimum => _minimumZoom;

    // Earlier zooms count only when they are enough by themselves.
    protected override float Previous =>
        _includePreviousZooms && GameManager.GameStatsManager.TotalCameraZoomChanges >= _minimumZoom ? _minimumZoom : 0;

    public override string GetNonLocalizedDescription() => "Zoom Camera";

    protected override float AmountOf(CameraGameEvent change) => change.Zoom;
}

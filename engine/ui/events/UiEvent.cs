using System.Numerics;

namespace Keel;

/// <summary>What a control is told.</summary>
public class UiEvent
{
    /// <summary>Whoever handled it says so; navigation then goes no further.</summary>
    public bool IsUsed { get; set; }

    /// <summary>The UI's one selection; setting it selects another object.</summary>
    public SceneObject? Selected
    {
        get => EventSystem.Current.OrNull()?.Selected;
        set => EventSystem.Current.OrNull()?.Select(value);
    }
}

public enum MoveDirection { Left, Up, Right, Down, None }

public sealed class MoveEvent(Vector2 vector) : UiEvent
{
    public Vector2 Vector => vector;

    public MoveDirection Direction { get; } = DirectionOf(vector);

    public static MoveDirection DirectionOf(Vector2 vector)
    {
        if (vector.LengthSquared() < 0.1f) return MoveDirection.None;
        if (MathF.Abs(vector.X) > MathF.Abs(vector.Y)) return vector.X > 0 ? MoveDirection.Right : MoveDirection.Left;
        return vector.Y > 0 ? MoveDirection.Up : MoveDirection.Down;
    }
}

/// <param name="Canvas">None where a collider in the world was hit.</param>
/// <param name="Distance">From the eye; 0 on the screen.</param>
public readonly record struct PointerHit(SceneObject? Object, Canvas? Canvas, Vector3 Point, float Distance);

/// <summary>What one pointer, the mouse with one of its buttons or a finger, does and did.</summary>
public sealed class PointerEvent(int pointerId, MouseButton button) : UiEvent
{
    const float LongTouch = 0.5f;

    /// <summary>A finger's id, 0 and above; for the mouse -1 left, -2 right, -3 middle.</summary>
    public int PointerId => pointerId;

    public MouseButton Button { get; internal set; } = button;

    /// <summary>The right mouse button, or a finger that stays: for what is wanted less often than a click.</summary>
    public bool IsSecondary => Button == MouseButton.Right || IsLongTouch;

    /// <summary>Pixels from the lower left corner.</summary>
    public Vector2 Position { get; internal set; }

    public Vector2 Delta { get; internal set; }

    public Vector2 PressPosition { get; internal set; }

    /// <summary>In notches of the wheel.</summary>
    public Vector2 Scroll { get; internal set; }

    /// <summary>What lies under the pointer now.</summary>
    public PointerHit Hit { get; internal set; }

    public PointerHit PressHit { get; internal set; }

    /// <summary>The object that took the press.</summary>
    public SceneObject? Pressed { get; internal set; }

    /// <summary>The object that is being dragged.</summary>
    public SceneObject? Dragged { get; internal set; }

    public bool IsDragging { get; internal set; }

    /// <summary>Off, the first movement begins the drag.</summary>
    public bool UsesDragThreshold { get; set; } = true;

    /// <summary>1, 2 for a double click, and so on.</summary>
    public int ClickCount { get; internal set; }

    /// <summary>A drag that wants no click at its end switches it off.</summary>
    public bool MayClick { get; set; }

    internal bool IsLongTouch => pointerId >= 0 && Clock.UnscaledNow - PressTime >= LongTouch;

    /// <summary>It rests on something that has told it what it is.</summary>
    internal bool HasRead;

    /// <summary>It is held, and went down on the UI.</summary>
    internal bool IsHeldOnUi;
    internal float PressTime = float.NegativeInfinity;
    internal SceneObject? LastClicked;
}

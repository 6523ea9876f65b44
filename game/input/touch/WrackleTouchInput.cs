using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>
/// Turns fingers on the world into what the rest of the game understands: a tap is <see cref="Interact"/>, dragging one finger is
/// <see cref="Grab"/>, and two fingers zoom and drag. Buttons on the screen press any other action.
/// </summary>
public static partial class WrackleTouchInput
{
    sealed class State
    {
        public readonly List<Finger> Fingers = [];
        public readonly Dictionary<int, int> ActionFrames = [];
        public readonly Dictionary<int, int> CameraTurns = [];
        public readonly Dictionary<int, Vector2> Steering = [];
        public int ReadIn = -1;
        public Vector2? Position;
        public bool Panning, GrabDown, GrabUp, Tap;
        public float Zoom;

        /// <summary>The finger that taps or pans; after a pinch none, until the screen is free.</summary>
        public Finger? Tracked;
        public (long, long)? Pinch;
        public float PinchDistance;
        public Vector2 PinchMiddle;
        public Vector2? PinchedFrom;
        public bool HasPinched;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>Where the finger on the world is, or was last.</summary>
    public static Vector2 Position => Read().Position ?? Screen.Size / 2;

    /// <summary>A finger is on the world, or was lifted in this frame.</summary>
    public static bool IsPointing => Read().Fingers.Count > 0;

    /// <summary>How fast two fingers zoom, in the screen's shorter side a second. Fingers that move together zoom out.</summary>
    public static float Zoom => Read().Zoom;

    /// <summary>The point between the fingers that zoom, or did last.</summary>
    public static Vector2 ZoomPosition => Read().PinchMiddle;

    /// <summary>The point between the fingers in the last frame, while two of them hold the view.</summary>
    public static Vector2? PinchedFrom => Read().PinchedFrom;

    /// <summary>
    /// A tap only shows where the tool in hand is meant, and the tool's own button on the screen builds. The chart has no such
    /// button.
    /// </summary>
    public static bool IsAiming => WrackleInputManager.IsTouch && HasToolInHand && UIManager.State != UIState.Map;

    /// <summary>Aims a new tool at the middle of the view, and not where a finger has touched the world before.</summary>
    public static void AimAnew()
    {
        if (IsAiming) Current.Value.Position = null;
    }

    public static bool Down(int action) => action switch
    {
        Interact => Read().Tap,
        Grab => Read().GrabDown,
        _ => false,
    } || IsActionFrame(action, 0);

    public static bool Held(int action) => action == Grab && Read().Panning || IsActionFrame(action, 0);

    public static bool Up(int action) => action switch
    {
        Interact => Read().Tap,
        Grab => Read().GrabUp,
        _ => false,
    } || IsActionFrame(action, 1);

    /// <summary>A button on the screen works an action in the next frame, where everybody can still see it.</summary>
    public static void Press(int action) => Current.Value.ActionFrames[action] = Frame.Number + 1;

    /// <summary>The frame in which the action last went down, or -1.</summary>
    public static int PressedIn(int action) =>
        Down(action) ? Frame.Number : Current.Value.ActionFrames.GetValueOrDefault(action, -1);

    public static bool IsActionFrame(int action, int offset) =>
        Current.Value.ActionFrames.TryGetValue(action, out var frame) && frame + offset == Frame.Number;

    /// <summary>Which way the buttons turn the view: -1, 0 or 1.</summary>
    public static float CameraRotation
    {
        get
        {
            var sum = 0;
            foreach (var turn in Current.Value.CameraTurns.Values) sum += turn;
            return Math.Clamp(sum, -1, 1);
        }
    }

    /// <summary>How the buttons steer on the chart: x turns the town, y drives it ahead.</summary>
    public static Vector2 MapSteering
    {
        get
        {
            var sum = Vector2.Zero;
            foreach (var direction in Current.Value.Steering.Values) sum += direction;
            return Vector2.Clamp(sum, -Vector2.One, Vector2.One);
        }
    }

    public static void SetRotation(int pointer, int direction) => Current.Value.CameraTurns[pointer] = direction;

    public static void ClearRotation(int pointer) => Current.Value.CameraTurns.Remove(pointer);

    public static void SetMapSteering(int pointer, Vector2 direction) => Current.Value.Steering[pointer] = direction;

    public static void ClearMapSteering(int pointer) => Current.Value.Steering.Remove(pointer);

    public static void ResetContinuous()
    {
        Current.Value.CameraTurns.Clear();
        Current.Value.Steering.Clear();
    }
}

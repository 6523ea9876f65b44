/*
 * Turns the frame's touch events into the state that taps, panning and zooming are read from. The
 * first Read of a frame clears the last frame's results and lets Follow update the fingers; later
 * calls in that frame return the same state. Two live fingers at the head of the list then go to
 * TrackPinch, otherwise the first one goes to TrackFinger.
 */
namespace WrackleGame;

/// <summary>Reads the fingers once a frame, whoever asks first.</summary>
public static partial class WrackleTouchInput
{
    const float MostZoom = 8;

    /// <summary>One that came down on the world and not on a button.</summary>
    sealed class Finger(long id, Vector2 start)
    {
        public long Id => id;
        public readonly Vector2 Start = start;
        public Vector2 Position = start;
        public bool IsNew = true, HasEnded, IsCancelled, HasDragged;

        /// <summary>It began on something that can be chosen: neither dragging nor lifting it moves the view.</summary>
        public bool BeganOnSelectable;
    }

    static bool HasToolInHand => GameManager.CursorManager is { Properties: not null };

    static float ShortSide => MathF.Min(Screen.Size.X, Screen.Size.Y);

    /// <summary>How far a resting finger strays.</summary>
    static float Slop => Math.Clamp(ShortSide * 0.012f, 8, 20);

    static State Read()
    {
        var state = Current.Value;
        if (state.ReadIn == Frame.Number) return state;
        state.ReadIn = Frame.Number;
        state.GrabDown = state.GrabUp = state.Tap = false;
        state.Zoom = 0;
        state.PinchedFrom = null;
        // A lifted finger stays listed until the next frame's read, so its tap and IsPointing
        // still see it.
        state.Fingers.RemoveAll(static finger => finger.HasEnded || finger.IsCancelled);
        foreach (var finger in state.Fingers) finger.IsNew = false;
        foreach (var happened in Devices.Events)
            if (happened is TouchEvent touch) Follow(state, touch);

        // Dropping the fingers also ends a pan below, so GrabUp is still raised when focus is
        // lost.
        if (!GameManager.Initialized || !App.IsFocused || LoadingScreen.IsLoading) state.Fingers.Clear();
        if (state.Fingers.Count == 0)
        {
            EndGrab(state);
            state.Tracked = null;
            state.Pinch = null;
            state.HasPinched = false;
            return state;
        }
        if (state.Fingers is [{ HasEnded: false, IsCancelled: false } first, { HasEnded: false, IsCancelled: false } second, ..])
            TrackPinch(state, first, second);
        else
        {
            state.Pinch = null;
            // The finger left over from a pinch neither pans nor taps until the list is empty.
            if (state.HasPinched) return state;
            TrackFinger(state, state.Fingers[0]);
        }
        return state;
    }

    static void Follow(State state, TouchEvent touch)
    {
        // A finger that lands on the UI is not listed, so its later moves find nothing here.
        if (touch.Phase == TouchPhase.Began && !HitsUI(touch.Position)) state.Fingers.Add(new(touch.Finger, touch.Position));
        if (state.Fingers.Find(finger => finger.Id == touch.Finger) is not { } known) return;
        known.Position = touch.Position;
        known.HasEnded = touch.Phase == TouchPhase.Ended;
        known.IsCancelled = touch.Phase == TouchPhase.Cancelled;
    }

    static void TrackPinch(State state, Finger first, Finger second)
    {
        EndGrab(state);
        state.Tracked = null;
        state.HasPinched = true;
        var pair = (Math.Min(first.Id, second.Id), Math.Max(first.Id, second.Id));
        var distance = Vector2.Distance(first.Position, second.Position);
        // A new pair only records its distance, as there is nothing to compare it with yet. After
        // that, closing from 400 to 380 in 0.02 seconds on a short side of 1000 gives 20 / 20 = 1.
        if (state.Pinch == pair)
        {
            state.Zoom = Math.Clamp((state.PinchDistance - distance) / (MathF.Max(Clock.UnscaledDelta, 0.01f) * ShortSide),
                -MostZoom, MostZoom);
            // Still the middle from the last frame, as it is overwritten only below.
            if (!UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput)) state.PinchedFrom = state.PinchMiddle;
        }
        state.Pinch = pair;
        state.PinchDistance = distance;
        state.PinchMiddle = (first.Position + second.Position) / 2;
    }

    static void TrackFinger(State state, Finger finger)
    {
        if (finger.IsNew)
        {
            state.Tracked = finger;
            finger.BeganOnSelectable = !HasToolInHand && HitsSelectable(finger.Start);
        }
        if (state.Tracked != finger) return;
        state.Position = finger.Position;
        // The slop is 12.96 on a short side of 1080. Once it is passed HasDragged stays set, so
        // returning to the start makes no tap.
        if (!finger.HasDragged && Vector2.Distance(finger.Start, finger.Position) > Slop)
        {
            finger.HasDragged = true;
            // Decided once per finger: a drag that begins while camera input is blocked doesn't
            // start to pan later.
            state.Panning = state.GrabDown = !finger.BeganOnSelectable
                && !UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput);
        }
        if (!finger.HasEnded && !finger.IsCancelled) return;
        EndGrab(state);
        state.Tracked = null;
        state.Tap = finger is { HasEnded: true, HasDragged: false } && !HitsUI(finger.Position) && !IsAiming;
    }

    static void EndGrab(State state)
    {
        // Changes nothing without a pan, so callers needn't check for one first.
        state.GrabUp |= state.Panning;
        state.Panning = false;
    }

    static bool HitsUI(Vector2 position)
    {
        if (EventSystem.Current is not { } events) return false;
        using var hits = ListPool<PointerHit>.Get();
        events.RaycastAll(position, hits);
        return hits.Exists(static hit => hit.Canvas.Exists());
    }

    static bool HitsSelectable(Vector2 position) =>
        GameManager.CursorManager is { } cursor && cursor.FindSelectionLink(position).Exists();
}

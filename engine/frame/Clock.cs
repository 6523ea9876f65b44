namespace Keel;

/// <summary>All the game's clocks. Tests turn them by hand through <see cref="Frame.Run"/>.</summary>
public static class Clock
{
    /// <summary>A frame that took longer counts as this long.</summary>
    public const float LongestFrame = 0.25f;

    sealed class State
    {
        public bool InPhysicsStep, PicturesGoOn;
        public float Delta, UnscaledDelta, TimeScale = 1, FixedStep = 0.02f;
        public double Now, UnscaledNow, RealNow, UnsteppedTime;
        public DateTime? WallTime;
    }

    static readonly PerProcess<State> Current = new(() => new());

    /// <summary>Seconds of this frame, times the time scale; inside a physics step the fixed step.</summary>
    public static float Delta => Current.Value.InPhysicsStep ? FixedStep : Current.Value.Delta;

    public static float UnscaledDelta => Current.Value.UnscaledDelta;

    /// <summary>Scaled seconds since the start.</summary>
    public static float Now => (float)Current.Value.Now;

    /// <summary>Whether what is only looked at moves on while time stands still.</summary>
    public static bool PicturesGoOn { get => Current.Value.PicturesGoOn; set => Current.Value.PicturesGoOn = value; }

    /// <summary>Seconds of this frame that pass for pictures only; 0 while time runs.</summary>
    public static float PictureDelta => PicturesGoOn && TimeScale == 0 ? UnscaledDelta : 0;

    public static float UnscaledNow => (float)Current.Value.UnscaledNow;

    /// <summary>Real seconds since the start, long frames in full.</summary>
    public static float RealNow => (float)Current.Value.RealNow;

    public static float TimeScale
    {
        get => Current.Value.TimeScale;
        set => Current.Value.TimeScale = value >= 0 && float.IsFinite(value)
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "Time can stand still but not run backwards");
    }

    /// <summary>Seconds of game time in a physics step.</summary>
    public static float FixedStep
    {
        get => Current.Value.FixedStep;
        set => Current.Value.FixedStep = value > 0 && float.IsFinite(value)
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "A physics step needs a length");
    }

    /// <summary>The date and time of day outside the game.</summary>
    public static DateTime WallTime
    {
        get => Current.Value.WallTime ?? SystemTime();
        set => Current.Value.WallTime = value;
    }

    internal static void Advance(float realSeconds)
    {
        var state = Current.Value;
        state.UnscaledDelta = Math.Clamp(realSeconds, 0, LongestFrame);
        state.Delta = state.UnscaledDelta * state.TimeScale;
        state.RealNow += Math.Max(0, realSeconds);
        state.UnscaledNow += state.UnscaledDelta;
        state.Now += state.Delta;
        state.UnsteppedTime += state.Delta;
    }

    /// <summary>Takes one physics step out of the time that passed, if there is enough of it.</summary>
    internal static bool TakePhysicsStep()
    {
        var state = Current.Value;
        // Time left over from before a pause waits too, though the steps may be shorter now.
        if (state.TimeScale == 0) return false;
        // Sums of frame times fall a hair short of the step they make up.
        if (state.UnsteppedTime < state.FixedStep * 0.9999) return false;
        state.UnsteppedTime -= state.FixedStep;
        return true;
    }

    internal static void InPhysicsStep(bool inside) => Current.Value.InPhysicsStep = inside;

#pragma warning disable RS0030 // The one place that asks the system.
    static DateTime SystemTime() => DateTime.Now;
#pragma warning restore RS0030
}

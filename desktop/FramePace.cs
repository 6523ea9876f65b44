using System.Diagnostics;

namespace WrackleDesktop;

/// <summary>Measures the frames and holds them back to the player's limit, or to what the display can show.</summary>
sealed class FramePace(GameWindow window)
{
    long _last = Stopwatch.GetTimestamp();

    /// <summary>The last frame was held back.</summary>
    public bool HasTimeToSpare { get; private set; }

    /// <summary>Seconds since the frame before.</summary>
    public double Next(bool isUnlimited)
    {
        HasTimeToSpare = false;
        if (!isUnlimited)
        {
            // A little above the display's rate: vertical sync, where it works, must set the beat.
            double rate = window.RefreshRate * 1.02f;
            if (Display.FrameCap > 0 && (!Display.VerticalSync || Display.FrameCap < window.RefreshRate - 1))
                rate = Display.FrameCap;
            var left = 1 / rate - Stopwatch.GetElapsedTime(_last).TotalSeconds;
            HasTimeToSpare = left > 0;
            if (HasTimeToSpare) SDL.SDL3.SDL_DelayPrecise((ulong)(left * 1e9));
        }
        var now = Stopwatch.GetTimestamp();
        var passed = Stopwatch.GetElapsedTime(_last, now).TotalSeconds;
        _last = now;
        return passed;
    }
}

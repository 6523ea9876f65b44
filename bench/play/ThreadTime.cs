using System.Diagnostics;
using System.Runtime.InteropServices;

namespace Wrackle.Bench;

/// <summary>The processor time of this thread, which other programs hardly change. Outside Linux it is the real time.</summary>
static partial class ThreadTime
{
    const int ThreadClock = 3;

    static double Milliseconds => OperatingSystem.IsLinux() && ReadClock(ThreadClock, out var time) == 0
        ? time.Seconds * 1e3 + time.Nanoseconds / 1e6
        : Stopwatch.GetElapsedTime(0).TotalMilliseconds;

    /// <summary>In milliseconds.</summary>
    public static double Measure(Action work)
    {
        var start = Milliseconds;
        work();
        return Milliseconds - start;
    }

    [LibraryImport("libc", EntryPoint = "clock_gettime")]
    private static partial int ReadClock(int clock, out TimeSpec time);

    readonly record struct TimeSpec(nint Seconds, nint Nanoseconds);
}

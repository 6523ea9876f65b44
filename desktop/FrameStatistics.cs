using System.Diagnostics;
using System.Globalization;

namespace WrackleDesktop;

/// <summary>What a frame cost, in one line for people and scripts.</summary>
sealed class FrameStatistics
{
    readonly List<double> _frames = new(100_000);
    double _submission;
    long _garbage;
    TimeSpan _processor;

    /// <summary>How long the loading screen stood for the save that was continued.</summary>
    public double LoadSeconds { get; set; }

    public void Start()
    {
        _frames.Clear();
        _submission = 0;
        _garbage = GC.GetAllocatedBytesForCurrentThread();
        _processor = Environment.CpuUsage.TotalTime;
    }

    public void Add(double frameSeconds, double submissionSeconds)
    {
        _frames.Add(frameSeconds * 1000);
        _submission += submissionSeconds * 1000;
    }

    public override string ToString()
    {
        if (_frames.Count == 0) return "no frames were measured";
        var garbage = (GC.GetAllocatedBytesForCurrentThread() - _garbage) / 1024.0 / _frames.Count;
        var sorted = _frames.Order().ToArray();
        var memory = Process.GetCurrentProcess().WorkingSet64 / 1048576.0;
        // What all cores did for a frame: it says more than its duration when other programs are busy too.
        var processor = (Environment.CpuUsage.TotalTime - _processor).TotalMilliseconds / sorted.Length;
        return string.Create(CultureInfo.InvariantCulture,
            $"processor ms per frame {processor:0.0}, load ms {LoadSeconds * 1000:0}\n"
            + $"frames per second {1000 * sorted.Length / sorted.Sum():0.0}, "
            + $"frame ms median {sorted[sorted.Length / 2]:0.0} worst {sorted[^1]:0.0}, "
            + $"submission ms {_submission / sorted.Length:0.00}, garbage KB per frame {garbage:0.0}, memory MB {memory:0}");
    }
}

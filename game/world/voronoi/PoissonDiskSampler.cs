namespace WrackleGame;

/// <summary>Spreads points that keep their distance: each new one is thrown a step away from one that is there.</summary>
public class PoissonDiskSampler
{
    const int MostFailedCycles = 500;

    [Authored] protected int _sampleCount = 1;
    [Authored] int _minimumDistance = 50, _maximumDistance = 100;

    /// <summary>Throws from one sample before it is given up.</summary>
    [Authored] protected int _sampleLimit = 30;
    [Authored] bool _useWeightedDistanceRanges;
    [Authored] WeightedDistanceRange[] _weightedDistanceRanges = [];

    public List<Vector2> Samples { get; } = [];

    public int MinimumDistance =>
        _useWeightedDistanceRanges ? WeightedDistanceRange.Shortest(_weightedDistanceRanges) : _minimumDistance;

    /// <summary>In doubles, so that the last bit of a platform's sine can't change a tile.</summary>
    public static Vector2 ReturnRandomOnCircle(float distance)
    {
        var angle = double.DegreesToRadians(Dice.Shared.Range(0f, 360f));
        return new Vector2((float)-Math.Sin(angle), (float)Math.Cos(angle)) * distance;
    }

    public List<Vector2> GenerateSamples(Vector2 origin = default) => GenerateSamples(_sampleCount, _sampleLimit, origin);

    /// <summary>The origin is the first, untested. A sample with no room left around it is dropped from the result.</summary>
    public List<Vector2> GenerateSamples(int sampleCount, int sampleLimit, Vector2 origin)
    {
        Samples.Clear();
        Samples.Add(origin);
        var failedCycles = 0;
        while (Samples.Count < sampleCount && failedCycles < MostFailedCycles)
        {
            var index = Samples.GetRandomIndex();
            if (TryAddSampleNear(Samples[index], sampleLimit)) continue;
            if (index > 0) Samples.RemoveAt(index);
            failedCycles++;
        }
        return Samples;
    }

    protected virtual bool IsValidSample(Vector2 sample) => true;

    bool TryAddSampleNear(Vector2 chosen, int sampleLimit)
    {
        var spacing = MinimumDistance;
        for (var i = 0; i < sampleLimit; i++)
        {
            var candidate = chosen + ReturnRandomOnCircle(ReturnSampleDistance());
            if (!IsValidSample(candidate) || Samples.Exists(sample => sample.IsInRange(candidate, spacing))) continue;
            Samples.Add(candidate);
            return true;
        }
        return false;
    }

    int ReturnSampleDistance() =>
        (_useWeightedDistanceRanges ? WeightedDistanceRange.Draw(_weightedDistanceRanges) : null)
        ?? Dice.Shared.Range(_minimumDistance, _maximumDistance);
}

public sealed class PoissonDiskSamplerWithBounds : PoissonDiskSampler
{
    Rect _bounds;

    public List<Vector2> GenerateSamples(Rect bounds)
    {
        _bounds = bounds;
        return GenerateSamples(bounds.Center);
    }

    protected override bool IsValidSample(Vector2 sample) => _bounds.Contains(sample);
}

public sealed class PoissonDiskSamplerWithRegion : PoissonDiskSampler
{
    IRegion _region = null!;

    public List<Vector2> GenerateSamples(IRegion region, int sampleCount)
    {
        _region = region;
        return GenerateSamples(sampleCount, _sampleLimit, region.ReturnPositionInRegion());
    }

    protected override bool IsValidSample(Vector2 sample) => _region.ReturnContainsPosition(sample);
}

namespace Wrackle.Bench;

/// <summary>
/// Measures what comes out of the speakers as broadcasters do (ITU-R BS.1770): loudness in LUFS without the pauses, the true peak
/// between the samples, and how alike left and right are.
/// </summary>
sealed class LoudnessMeter
{
    /// <summary>The weighting filters are given for it.</summary>
    public const int Rate = 48000;

    /// <summary>Blocks of 0.4 seconds overlap by three quarters.</summary>
    const int Step = Rate / 10, StepsInBlock = 4;
    const int Oversampling = 4, Reach = 8;

    static readonly float[][] Between = [.. Enumerable.Range(1, Oversampling - 1).Select(MakeInterpolator)];

    readonly Channel _left = new(), _right = new();
    readonly List<double> _steps = [];
    double _step, _likeness;
    int _count;

    /// <summary>Of the whole, above -70 LUFS and no more than 10 below the average.</summary>
    public double Loudness
    {
        get
        {
            var blocks = Enumerable.Range(0, Math.Max(0, _steps.Count - StepsInBlock + 1))
                .Select(first => _steps.Skip(first).Take(StepsInBlock).Average()).Where(power => Decibels(power) > -70).ToList();
            if (blocks.Count == 0) return double.NegativeInfinity;
            var gate = blocks.Average() / 10;
            return Decibels(blocks.Where(power => power > gate).Average());
        }
    }

    /// <summary>In dBTP.</summary>
    public double Peak => 20 * Math.Log10(Math.Max(_left.Peak, _right.Peak) + 1e-9);

    /// <summary>1 when both ears hear the same, 0 when they have nothing in common.</summary>
    public double Likeness => _likeness / Math.Sqrt(_left.Power * _right.Power + 1e-12);

    /// <param name="samples">left and right in turn</param>
    public void Add(ReadOnlySpan<float> samples)
    {
        for (var i = 0; i < samples.Length; i += 2)
        {
            _step += _left.Hear(samples[i]) + _right.Hear(samples[i + 1]);
            _likeness += samples[i] * samples[i + 1];
            if (++_count % Step != 0) continue;
            _steps.Add(_step / Step);
            _step = 0;
        }
    }

    static double Decibels(double power) => -0.691 + 10 * Math.Log10(power + 1e-12);

    static float[] MakeInterpolator(int phase) => [.. Enumerable.Range(0, 2 * Reach).Select(tap =>
    {
        var away = tap - Reach + 1 - phase / (float)Oversampling;
        var window = 0.5f + 0.5f * MathF.Cos(MathF.PI * away / Reach);
        return MathF.Sin(MathF.PI * away) / (MathF.PI * away) * window;
    })];

    sealed class Channel
    {
        readonly float[] _last = new float[2 * Reach];
        Biquad _head = new(1.53512485958697, -2.69169618940638, 1.19839281085285, -1.69065929318241, 0.73248077421585);
        Biquad _bass = new(1, -2, 1, -1.99004745483398, 0.99007225036621);

        public float Peak { get; private set; }
        public double Power { get; private set; }

        /// <summary>The sample's power to the ear.</summary>
        public double Hear(float sample)
        {
            Power += sample * sample;
            _last.AsSpan(1).CopyTo(_last);
            _last[^1] = sample;
            Peak = Math.Max(Peak, MathF.Abs(sample));
            foreach (var taps in Between) Peak = Math.Max(Peak, MathF.Abs(Interpolate(taps)));
            var weighed = _bass.Next(_head.Next(sample));
            return weighed * weighed;
        }

        float Interpolate(float[] taps)
        {
            var sum = 0f;
            for (var tap = 0; tap < taps.Length; tap++) sum += taps[tap] * _last[tap];
            return sum;
        }
    }

    struct Biquad(double b0, double b1, double b2, double a1, double a2)
    {
        double _first, _second;

        public double Next(double input)
        {
            var output = b0 * input + _first;
            _first = b1 * input - a1 * output + _second;
            _second = b2 * input - a2 * output;
            return output;
        }
    }
}

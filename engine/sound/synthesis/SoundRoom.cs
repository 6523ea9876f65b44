using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Keel;

/// <summary>The room a sound stands in: eight echoes that feed each other and lose their high tones on the way.</summary>
sealed class SoundRoom(float seconds)
{
    const int RingLength = 2048;

    static readonly int[] Delays = [887, 1031, 1163, 1289, 1433, 1571, 1709, 1847];
    static readonly Vector256<float> Entry = Vector256.Create(0.35f, -0.35f, 0.35f, -0.35f, 0.35f, -0.35f, 0.35f, -0.35f);
    static readonly Vector256<float> Left = Vector256.Create(1f, 0, 1, 0, 1, 0, 1, 0);

    // What each echo will hear, by the time at which it does: all eight are read as one.
    readonly Vector256<float>[] _ring = new Vector256<float>[RingLength];
    readonly Vector256<float> _keep = Vector256.Create(
        [.. Delays.Select(delay => MathF.Pow(0.001f, delay / (seconds * SoundWave.Rate)))]);
    readonly float[] _said = new float[Delays.Length];
    Vector256<float> _soft;
    int _time;

    /// <summary>Lets the room ring with the end of a loop, so that its beginning already has the end's echo.</summary>
    public void WarmUp(ReadOnlySpan<float> end)
    {
        foreach (var sample in end) Step(sample);
    }

    /// <param name="right">empty when the sound is mono</param>
    public void Add(ReadOnlySpan<float> send, Span<float> left, Span<float> right, float amount)
    {
        for (var i = 0; i < send.Length; i++)
        {
            var echoes = Step(send[i]) * amount;
            var one = Vector256.Sum(echoes * Left);
            left[i] += one;
            if (!right.IsEmpty) right[i] += Vector256.Sum(echoes) - one;
        }
    }

    Vector256<float> Step(float input)
    {
        _soft += (_ring[_time] - _soft) * 0.55f;
        var echoes = _soft * _keep;
        // Each hears all others: a mirror of the eight values that keeps their energy.
        var said = Entry * input + echoes - Vector256.Create(Vector256.Sum(echoes) * 2 / Delays.Length);
        said.CopyTo(_said);
        var ring = MemoryMarshal.Cast<Vector256<float>, float>(_ring.AsSpan());
        for (var echo = 0; echo < Delays.Length; echo++)
            ring[(_time + Delays[echo]) % RingLength * Delays.Length + echo] = _said[echo];
        _time = (_time + 1) % RingLength;
        return echoes;
    }
}

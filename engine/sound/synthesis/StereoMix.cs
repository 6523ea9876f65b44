/*
 * Sums mono sounds into a left and a right buffer of fixed length, and into a third that feeds the
 * room effect. Sounds can be added in any order, each at its own time, volume and side. Finish
 * comes last, since it disposes the send buffer and hands the other two to the wave it returns.
 */
using System.Numerics;

namespace Keel;

/// <summary>Where players come together. It is a ring: what sounds on beyond the end is heard at the beginning.</summary>
sealed class StereoMix(int length)
{
    readonly SampleBuffer<float> _left = new(length);
    readonly SampleBuffer<float> _right = new(length);
    readonly SampleBuffer<float> _send = new(length);

    /// <param name="side">from -1, left, to 1</param>
    public void Add(ReadOnlySpan<float> sound, float seconds, float volume, float side, float room)
    {
        // Equal power: side -1 gives left 1 and right 0, side 0 gives 0.707 on both, so the
        // squares add up to 1.
        var (right, left) = MathF.SinCos((side + 1) * MathF.PI / 4);
        // The second modulo brings times before zero into the ring: with length 100, sample -30
        // becomes 70.
        var place = (SoundWave.Samples(seconds) % length + length) % length;
        for (var done = 0; done < sound.Length;)
        {
            var count = Math.Min(sound.Length - done, length - place);
            var part = sound.Slice(done, count);
            Add(part, _left.Span[place..], volume * left);
            Add(part, _right.Span[place..], volume * right);
            Add(part, _send.Span[place..], volume * room);
            (done, place) = (done + count, 0);
        }
    }

    public SoundWave Finish(float roomSeconds)
    {
        var room = new SoundRoom(roomSeconds);
        // The room hears the end of the send before the real pass, so that its echo already sounds
        // at the beginning of the ring.
        room.WarmUp(_send.Span[Math.Max(0, length - SoundWave.Samples(roomSeconds))..]);
        room.Add(_send.Span, _left.Span, _right.Span, 1);
        _send.Dispose();
        Loudness.Settle(_left.Span, _right.Span);
        return new(_left, _right);
    }

    static void Add(ReadOnlySpan<float> from, Span<float> to, float volume)
    {
        var i = 0;
        for (; i <= from.Length - Vector<float>.Count; i += Vector<float>.Count)
            (new Vector<float>(to[i..]) + new Vector<float>(from[i..]) * volume).CopyTo(to[i..]);
        for (; i < from.Length; i++) to[i] += from[i] * volume;
    }
}

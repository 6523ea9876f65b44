using System.Numerics;

namespace Keel;

/// <summary>Where players come together. It is a ring: what sounds on beyond the end is heard at the beginning.</summary>
sealed class StereoMix(int length)
{
    readonly float[] _left = new float[length];
    readonly float[] _right = new float[length];
    readonly float[] _send = new float[length];

    /// <param name="side">from -1, left, to 1</param>
    public void Add(float[] sound, float seconds, float volume, float side, float room)
    {
        var (right, left) = MathF.SinCos((side + 1) * MathF.PI / 4);
        var place = (SoundWave.Samples(seconds) % length + length) % length;
        for (var done = 0; done < sound.Length;)
        {
            var count = Math.Min(sound.Length - done, length - place);
            var part = sound.AsSpan(done, count);
            Add(part, _left.AsSpan(place), volume * left);
            Add(part, _right.AsSpan(place), volume * right);
            Add(part, _send.AsSpan(place), volume * room);
            (done, place) = (done + count, 0);
        }
    }

    public SoundWave Finish(float roomSeconds)
    {
        var room = new SoundRoom(roomSeconds);
        room.WarmUp(_send.AsSpan(Math.Max(0, length - SoundWave.Samples(roomSeconds))));
        room.Add(_send, _left, _right, 1);
        Loudness.Settle(_left, _right);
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

namespace Keel;

/// <summary>The room a sound stands in: eight echoes that feed each other and lose their high tones on the way.</summary>
sealed class Room
{
    static readonly int[] Lengths = [887, 1031, 1163, 1289, 1433, 1571, 1709, 1847];

    readonly float[][] _lines = [.. Lengths.Select(l => new float[l])];
    readonly int[] _places = new int[Lengths.Length];
    readonly float[] _soft = new float[Lengths.Length];
    readonly float[] _out = new float[Lengths.Length];
    readonly float[] _keep;

    public Room(float seconds) =>
        _keep = [.. Lengths.Select(l => MathF.Pow(0.001f, l / (seconds * SoundWave.Rate)))];

    /// <summary>Lets the room ring with the end of a loop, so that its beginning already has the end's echo.</summary>
    public void WarmUp(float[] send, float seconds)
    {
        for (var i = Math.Max(0, send.Length - SoundWave.Samples(seconds)); i < send.Length; i++) Step(send[i]);
    }

    public void Add(float[] send, float[] left, float[]? right, float amount)
    {
        for (var i = 0; i < send.Length; i++)
        {
            Step(send[i]);
            left[i] += amount * (_out[0] + _out[2] + _out[4] + _out[6]);
            if (right is not null) right[i] += amount * (_out[1] + _out[3] + _out[5] + _out[7]);
        }
    }

    void Step(float input)
    {
        var sum = 0f;
        for (var line = 0; line < _lines.Length; line++)
        {
            var heard = _lines[line][_places[line]];
            _soft[line] += (heard - _soft[line]) * 0.55f;
            _out[line] = _soft[line] * _keep[line];
            sum += _out[line];
        }
        // Each line hears all others: a mirror of the eight values that keeps their energy.
        sum *= 2f / _lines.Length;
        for (var line = 0; line < _lines.Length; line++)
        {
            _lines[line][_places[line]] = input * (line % 2 == 0 ? 0.35f : -0.35f) + _out[line] - sum;
            if (++_places[line] == _lines[line].Length) _places[line] = 0;
        }
    }
}

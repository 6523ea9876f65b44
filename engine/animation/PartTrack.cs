using System.Numerics;

namespace Keel;

/// <summary>The way of one part in a clip; the part is found by its name anywhere below the animator.</summary>
public sealed class PartTrack(string part, Dictionary<float, Vector3> turns, Dictionary<float, Vector3> moves, bool isSteady)
{
    readonly (float At, Quaternion Turn)[] _turns =
        [.. turns.OrderBy(key => key.Key).Select(key => (key.Key, Angles.FromEuler(key.Value)))];

    readonly (float At, Vector3 Move)[] _moves = [.. moves.OrderBy(key => key.Key).Select(key => (key.Key, key.Value))];
    float _delay;

    public string Part => part;

    /// <summary>The pose at a time; a looping clip closes from its last key to its first.</summary>
    public (Vector3 Move, Quaternion Turn) At(float time, float length, bool loops)
    {
        if (_delay > 0) time = (time + (1 - _delay) * length) % length;
        return (Blend(_moves, Vector3.Lerp, Vector3.Zero, time, length, loops),
            Blend(_turns, Quaternion.Slerp, Quaternion.Identity, time, length, loops));
    }

    /// <summary>The same for the part's twin on the right, later by a share of the pass.</summary>
    internal PartTrack Mirrored(float delay) =>
        new(PartText.Other(part), Times(turns, new(1, -1, -1)), Times(moves, new(-1, 1, 1)), isSteady) { _delay = delay };

    static Dictionary<float, Vector3> Times(Dictionary<float, Vector3> keys, Vector3 signs) =>
        keys.ToDictionary(key => key.Key, key => key.Value * signs);

    T Blend<T>((float At, T Value)[] keys, Func<T, T, float, T> blend, T rest, float time, float length, bool loops)
    {
        if (keys.Length == 0) return rest;
        var next = 0;
        while (next < keys.Length && keys[next].At <= time) next++;
        var (from, to) = (keys[Math.Max(next - 1, 0)], keys[Math.Min(next, keys.Length - 1)]);
        if (loops && next == keys.Length) to = (keys[0].At + length, keys[0].Value);
        else if (loops && next == 0) from = (keys[^1].At - length, keys[^1].Value);
        if (to.At <= from.At) return from.Value;
        var share = (time - from.At) / (to.At - from.At);
        return blend(from.Value, to.Value, isSteady ? share : Numbers.SmoothStep(0, 1, share));
    }
}

using System.Numerics;

namespace Keel;

/// <summary>How an object's parts move, relative to how they rest, and the moments that rules wait for.</summary>
public sealed class PoseClip : Asset
{
    [Authored] float _length = 1;
    [Authored] bool _loops = true;

    /// <summary>For each part its angles in degrees by the time in seconds.</summary>
    [Authored] Dictionary<string, Dictionary<float, Vector3>> _turns = [];

    /// <summary>For each part how far it is from its place of rest, by the time in seconds.</summary>
    [Authored] Dictionary<string, Dictionary<float, Vector3>> _moves = [];

    [Authored] ClipMarker[] _markers = [];
    PartTrack[] _tracks = [];

    public PoseClip() { }

    public PoseClip(string name, float length, bool loops, ClipMarker[]? markers = null,
        Dictionary<string, Dictionary<float, Vector3>>? turns = null,
        Dictionary<string, Dictionary<float, Vector3>>? moves = null)
    {
        Name = name;
        (_length, _loops, _markers, _turns, _moves) = (length, loops, markers ?? [], turns ?? [], moves ?? []);
        OnLoaded();
    }

    /// <summary>Seconds of one pass at speed 1.</summary>
    public float Length => _length;

    public bool Loops => _loops;

    public IReadOnlyList<PartTrack> Tracks => _tracks;

    /// <summary>In order of their time.</summary>
    public IReadOnlyList<ClipMarker> Markers => _markers;

    protected internal override void OnLoaded()
    {
        if (_length <= 0) throw new InvalidDataException($"Clip '{Name}' needs a length above 0");
        _markers = [.. _markers.OrderBy(marker => marker.At)];
        _tracks = [.. _turns.Keys.Union(_moves.Keys)
            .Select(part => new PartTrack(part, _turns.GetValueOrDefault(part, []), _moves.GetValueOrDefault(part, [])))];
    }
}

/// <summary>The way of one part, found by its name anywhere below the animator.</summary>
public sealed class PartTrack(string part, Dictionary<float, Vector3> turns, Dictionary<float, Vector3> moves)
{
    readonly (float At, Quaternion Turn)[] _turns =
        [.. turns.OrderBy(key => key.Key).Select(key => (key.Key, Angles.FromEuler(key.Value)))];
    readonly (float At, Vector3 Move)[] _moves = [.. moves.OrderBy(key => key.Key).Select(key => (key.Key, key.Value))];

    public string Part => part;

    /// <summary>The pose at a time, gently from key to key; a looping clip closes from its last key to its first.</summary>
    public (Vector3 Move, Quaternion Turn) At(float time, float length, bool loops) =>
        (Blend(_moves, Vector3.Lerp, Vector3.Zero, time, length, loops), Blend(_turns, Quaternion.Slerp,
            Quaternion.Identity, time, length, loops));

    static T Blend<T>((float At, T Value)[] keys, Func<T, T, float, T> blend, T rest, float time, float length, bool loops)
    {
        if (keys.Length == 0) return rest;
        var next = 0;
        while (next < keys.Length && keys[next].At <= time) next++;
        var (from, to) = (keys[Math.Max(next - 1, 0)], keys[Math.Min(next, keys.Length - 1)]);
        if (loops && next == keys.Length) to = (keys[0].At + length, keys[0].Value);
        else if (loops && next == 0) from = (keys[^1].At - length, keys[^1].Value);
        return to.At > from.At
            ? blend(from.Value, to.Value, Numbers.SmoothStep(0, 1, (time - from.At) / (to.At - from.At)))
            : from.Value;
    }
}

/// <summary>A moment in a clip: an item changes hands when the clip says so.</summary>
public sealed class ClipMarker
{
    [Authored] float _at;
    [Authored] string _name = "";
    [Authored] Asset? _asset;

    public ClipMarker() { }

    public ClipMarker(float at, string name, Asset? asset = null) => (_at, _name, _asset) = (at, name, asset);

    public float At => _at;

    public string Name => _name;

    /// <summary>What the marker is about, such as the tool to take in hand.</summary>
    public Asset? Asset => _asset;
}

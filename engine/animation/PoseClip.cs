using System.Numerics;

namespace Keel;

/// <summary>How an object's parts move, relative to how they rest, and the moments that rules wait for.</summary>
public sealed class PoseClip : Asset
{
    [Authored] float _length = 1;
    [Authored] bool _loops = true;
    [Authored] PartTrack[] _tracks = [];
    [Authored] ClipMarker[] _markers = [];

    public PoseClip() { }

    public PoseClip(string name, float length, bool loops, PartTrack[]? tracks = null, ClipMarker[]? markers = null)
    {
        Name = name;
        (_length, _loops, _tracks, _markers) = (length, loops, tracks ?? [], markers ?? []);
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
    }
}

/// <summary>One part of the object, by its path of names below the animator.</summary>
public sealed class PartTrack
{
    [Authored] string _part = "";
    [Authored] PoseKey[] _keys = [];

    public PartTrack() { }

    public PartTrack(string part, params PoseKey[] keys) => (_part, _keys) = (part, keys);

    public string Part => _part;

    public IReadOnlyList<PoseKey> Keys => _keys;

    /// <summary>The pose at a time, gently from key to key; a looping clip closes from its last key to its first.</summary>
    public (Vector3 offset, Quaternion turn) At(float time, float length, bool loops)
    {
        if (_keys.Length == 0) return (Vector3.Zero, Quaternion.Identity);
        var next = 0;
        while (next < _keys.Length && _keys[next].At <= time) next++;
        var (from, to) = (_keys[Math.Max(next - 1, 0)], _keys[Math.Min(next, _keys.Length - 1)]);
        var (start, end) = (from.At, to.At);
        if (loops && next == _keys.Length) (to, end) = (_keys[0], _keys[0].At + length);
        else if (loops && next == 0) (from, start) = (_keys[^1], _keys[^1].At - length);
        var share = end > start ? Numbers.SmoothStep(0, 1, (time - start) / (end - start)) : 0;
        return (Vector3.Lerp(from.Offset, to.Offset, share), Quaternion.Slerp(from.Rotation, to.Rotation, share));
    }
}

public sealed class PoseKey
{
    [Authored] float _at;
    [Authored] Vector3 _offset;
    [Authored] Vector3 _turn;
    Quaternion? _rotation;

    public PoseKey() { }

    public PoseKey(float at, Vector3 turn, Vector3 offset = default) => (_at, _turn, _offset) = (at, turn, offset);

    public float At => _at;

    public Vector3 Offset => _offset;

    /// <summary>Authored in degrees.</summary>
    public Quaternion Rotation => _rotation ??= Angles.FromEuler(_turn);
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

using Keys = System.Collections.Generic.Dictionary<float, System.Numerics.Vector3>;

namespace Keel;

/// <summary>How an object's parts move, relative to how they rest, and the moments that rules wait for.</summary>
public sealed class PoseClip : Asset, IChecked
{
    /// <summary>Gives its length, its markers and the parts' tracks, as far as this clip doesn't name its own.</summary>
    [Authored] PoseClip? _base;

    [Authored, Limit(0.01)] float? _length;
    [Authored] bool _loops = true;

    /// <summary>From key to key at an even speed, as a wheel turns; else it starts and stops gently.</summary>
    [Authored] bool _steady;

    /// <summary>A right part without a track mirrors its left twin, later by this share of a pass: 0.5 for a walk.</summary>
    [Authored, Limit(0, 1)] float? _mirror;

    /// <summary>For each part its angles in degrees by the time in seconds.</summary>
    [Authored] Dictionary<string, Keys> _turns = [];

    /// <summary>For each part how far it is from its place of rest, by the time in seconds.</summary>
    [Authored] Dictionary<string, Keys> _moves = [];

    [Authored] ClipMarker[]? _markers;
    PartTrack[]? _tracks;
    ClipMarker[]? _sortedMarkers;

    public PoseClip() { }

    public PoseClip(string name, float length, bool loops, ClipMarker[]? markers = null,
        Dictionary<string, Keys>? turns = null, Dictionary<string, Keys>? moves = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(length);
        Name = name;
        (_length, _loops, _markers, _turns, _moves) = (length, loops, markers, turns ?? [], moves ?? []);
    }

    /// <summary>Seconds of one pass at speed 1.</summary>
    public float Length => _length ?? _base?.Length ?? 1;

    public bool Loops => _loops;

    public IReadOnlyList<PartTrack> Tracks => _tracks ??= MakeTracks();

    /// <summary>In order of their time.</summary>
    public IReadOnlyList<ClipMarker> Markers =>
        _sortedMarkers ??= [.. (_markers ?? _base?.Markers ?? []).OrderBy(marker => marker.At)];

    public IEnumerable<string> FindFaults()
    {
        HashSet<PoseClip> seen = [];
        for (var clip = this; clip is not null; clip = clip._base)
            if (!seen.Add(clip)) return [$"'{Name}' is made of itself"];
        return Markers.Where(marker => marker.At < 0 || marker.At > Length)
            .Select(marker => $"the marker '{marker.Name}' lies outside the clip");
    }

    PartTrack[] MakeTracks()
    {
        var tracks = _turns.Keys.Union(_moves.Keys)
            .Select(part => new PartTrack(part, _turns.GetValueOrDefault(part, []), _moves.GetValueOrDefault(part, []), _steady))
            .ToArray();
        var twins = _mirror is { } delay ? tracks.Select(track => track.Mirrored(delay)) : [];
        return [.. tracks.Concat(twins).Concat(_base?.Tracks ?? []).DistinctBy(track => track.Part)];
    }
}

using System.Numerics;

namespace Keel;

/// <summary>
/// Moves the parts of an object to a clip's pose, fading out of the pose they had before. A part that the clip doesn't move goes
/// back to its rest, and is then left alone.
/// </summary>
sealed class PoseBlender
{
    sealed class Part(Transform place)
    {
        public readonly Transform Place = place;
        public readonly Vector3 RestPosition = place.LocalPosition;
        public readonly Quaternion RestRotation = place.LocalRotation;
        public Vector3 FromPosition = place.LocalPosition;
        public Quaternion FromRotation = place.LocalRotation;
        public PartTrack? Track;
        public bool IsAtRest = true;
    }

    readonly HashSet<string> _sought = [];
    readonly Dictionary<string, Part> _parts = [];
    readonly List<Part> _moving = [];
    PoseClip? _clip;
    float _blend, _blended;

    public void Begin(float seconds)
    {
        (_blend, _blended) = (seconds, 0);
        foreach (var part in _parts.Values)
            (part.FromPosition, part.FromRotation) = (part.Place.LocalPosition, part.Place.LocalRotation);
    }

    /// <summary>The parts are sought anew, and where they are then is their rest.</summary>
    public void Forget()
    {
        _sought.Clear();
        _parts.Clear();
        _moving.Clear();
        _clip = null;
    }

    public void Show(Transform root, PoseClip? clip, float time, float seconds)
    {
        if (clip != _clip) Assign(root, clip);
        _blended += seconds;
        var share = _blended >= _blend ? 1 : Numbers.SmoothStep(0, 1, _blended / _blend);
        foreach (var part in _moving)
        {
            if ((part.IsAtRest && part.Track is null) || !part.Place.Exists()) continue;
            var (offset, turn) = part.Track?.At(time, clip!.Length, clip.Loops) ?? (Vector3.Zero, Quaternion.Identity);
            var position = part.RestPosition + offset;
            var rotation = part.RestRotation * turn;
            if (share < 1)
            {
                position = Vector3.Lerp(part.FromPosition, position, share);
                rotation = Quaternion.Slerp(part.FromRotation, rotation, share);
            }
            part.Place.SetLocalPose(position, rotation);
            part.IsAtRest = part.Track is null && share == 1;
        }
    }

    void Assign(Transform root, PoseClip? clip)
    {
        _clip = clip;
        foreach (var part in _parts.Values) part.Track = null;
        for (var i = 0; i < clip?.Tracks.Count; i++)
        {
            var track = clip.Tracks[i];
            // A drifter with a crutch has no second boot: what is missing isn't moved.
            if (_sought.Add(track.Part) && Find(root, track.Part) is { } found) _parts[track.Part] = new(found);
            if (_parts.TryGetValue(track.Part, out var part)) part.Track = track;
        }
        _moving.Clear();
        foreach (var part in _parts.Values)
            if (!part.IsAtRest || part.Track is not null) _moving.Add(part);
    }

    static Transform? Find(Transform at, string name)
    {
        foreach (var child in at.Children)
            if (child.IsAlive && (child.SceneObject.Name == name ? child : Find(child, name)) is { } found) return found;
        return null;
    }
}

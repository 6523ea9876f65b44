using System.Numerics;

namespace Keel;

/// <summary>Moves the parts of an object to a clip's pose, fading out of the pose they had before.</summary>
sealed class PoseBlender
{
    sealed class Part(Transform place)
    {
        public readonly Transform Place = place;
        public readonly Vector3 RestPosition = place.LocalPosition;
        public readonly Quaternion RestRotation = place.LocalRotation;
        public Vector3 FromPosition;
        public Quaternion FromRotation;
    }

    readonly Dictionary<string, Part?> _parts = [];
    float _blend, _blended;

    public void Begin(float seconds)
    {
        (_blend, _blended) = (seconds, 0);
        foreach (var part in _parts.Values)
            if (part is not null) (part.FromPosition, part.FromRotation) = (part.Place.LocalPosition, part.Place.LocalRotation);
    }

    public void Show(Transform root, PoseClip clip, float time, float seconds)
    {
        _blended += seconds;
        var share = _blended >= _blend ? 1 : Numbers.SmoothStep(0, 1, _blended / _blend);
        foreach (var track in clip.Tracks)
        {
            if (!_parts.TryGetValue(track.Part, out var part))
            {
                // A drifter with a crutch has no second boot: what is missing isn't moved.
                _parts[track.Part] = part = Find(root, track.Part) is { } found ? new(found) : null;
                if (part is not null) (part.FromPosition, part.FromRotation) = (part.RestPosition, part.RestRotation);
            }
            if (part is null || !part.Place.Exists()) continue;
            var (offset, turn) = track.At(time, clip.Length, clip.Loops);
            var position = part.RestPosition + offset;
            var rotation = part.RestRotation * turn;
            if (share < 1)
            {
                position = Vector3.Lerp(part.FromPosition, position, share);
                rotation = Quaternion.Slerp(part.FromRotation, rotation, share);
            }
            part.Place.SetLocalPose(position, rotation);
        }
    }

    static Transform? Find(Transform at, string name)
    {
        foreach (var child in at.Children)
            if ((child.SceneObject.Name == name ? child : Find(child, name)) is { } found) return found;
        return null;
    }
}

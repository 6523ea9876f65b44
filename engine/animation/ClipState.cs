namespace Keel;

/// <summary>A state of an <see cref="AnimatorTable"/>: a clip and how fast it plays.</summary>
public sealed class ClipState
{
    [Authored] string _name = "";
    [Authored] PoseClip? _clip;
    [Authored] float _speed = 1;
    [Authored] string _speedParameter = "";
    [Authored] StateBehaviour[] _behaviours = [];

    public ClipState() { }

    public ClipState(string name, PoseClip? clip, float speed = 1, string speedParameter = "",
        params StateBehaviour[] behaviours) =>
        (_name, _clip, _speed, _speedParameter, _behaviours) = (name, clip, speed, speedParameter, behaviours);

    public string Name => _name;

    /// <summary>None stands still.</summary>
    public PoseClip? Clip => _clip;

    public float Speed => _speed;

    /// <summary>A number that multiplies the speed.</summary>
    public string SpeedParameter => _speedParameter;

    public IReadOnlyList<StateBehaviour> Behaviours => _behaviours;
}

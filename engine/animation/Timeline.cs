using System.Numerics;

namespace Keel;

/// <summary>A short staged sequence, as for a reveal or the ending: objects appear and move, and marks are announced.</summary>
public sealed class Timeline : Component
{
    [Authored] TimelineStep[] _steps = [];
    [Authored] bool _playsAtOnce;
    [Authored] bool _usesUnscaledTime = true;

    readonly List<TimelineStep> _running = [];
    Queue<TimelineStep> _waiting = [];

    /// <summary>A listener may pause: the timeline then stands exactly at the mark.</summary>
    public Signal<string> MarkReached { get; } = new();

    public float Time { get; private set; }

    public float Duration => _steps.Length == 0 ? 0 : _steps.Max(step => step.End);

    public bool IsPlaying { get; private set; }

    bool IsOver => _waiting.Count == 0 && _running.Count == 0;

    protected internal override void OnStarted()
    {
        if (_playsAtOnce) Play();
    }

    protected internal override void OnFrame()
    {
        var until = Time + (_usesUnscaledTime ? Clock.UnscaledDelta : Clock.Delta);
        while (IsPlaying && _waiting.TryPeek(out var next) && next.At <= until)
        {
            AdvanceTo(next.At);
            _running.Add(_waiting.Dequeue());
            next.Begin(this);
        }
        if (!IsPlaying) return;
        AdvanceTo(MathF.Min(until, Duration));
        IsPlaying = !IsOver;
    }

    /// <summary>From the beginning.</summary>
    public void Play()
    {
        _running.Clear();
        (_waiting, Time, IsPlaying) = (new(_steps.OrderBy(step => step.At)), 0, true);
    }

    public void Pause() => IsPlaying = false;

    public void Resume() => IsPlaying = !IsOver;

    void AdvanceTo(float time)
    {
        Time = time;
        foreach (var step in _running) step.Show(time >= step.End ? 1 : Numbers.InverseLerp(step.At, step.End, time));
        _running.RemoveAll(step => time >= step.End);
    }
}

public abstract class TimelineStep
{
    [Authored] public float At;

    public virtual float End => At;

    internal virtual void Begin(Timeline timeline) { }

    /// <param name="progress">0 to 1.</param>
    internal virtual void Show(float progress) { }
}

/// <summary>Tells whoever listens that this moment has come.</summary>
public sealed class MarkStep : TimelineStep
{
    [Authored] string _name = "";

    internal override void Begin(Timeline timeline) => timeline.MarkReached.Raise(_name);
}

/// <summary>Switches an object on or off, and with it its sounds, particles and cameras.</summary>
public sealed class SwitchStep : TimelineStep
{
    [Authored] SceneObject _target = null!;
    [Authored] bool _active = true;

    internal override void Begin(Timeline timeline) => _target.OrNull()?.SetActive(_active);
}

/// <summary>Takes an object from where it is to a local pose; what is left out stays.</summary>
public sealed class MoveStep : TimelineStep
{
    [Authored] SceneObject _target = null!;
    [Authored] float _duration = 1;
    [Authored] Vector3? _position;
    [Authored] Vector3? _rotation;
    [Authored] Vector3? _scale;
    [Authored] bool _isEased = true;

    (Vector3 Position, Quaternion Rotation, Vector3 Scale) _from;

    public override float End => At + _duration;

    internal override void Begin(Timeline timeline) =>
        _from = (_target.Transform.LocalPosition, _target.Transform.LocalRotation, _target.Transform.LocalScale);

    internal override void Show(float progress)
    {
        if (!_target.Exists()) return;
        var (moved, t) = (_target.Transform, _isEased ? Numbers.SmoothStep(0, 1, progress) : progress);
        if (_position is { } position) moved.LocalPosition = Vector3.Lerp(_from.Position, position, t);
        if (_rotation is { } rotation) moved.LocalRotation = Quaternion.Slerp(_from.Rotation, Angles.FromEuler(rotation), t);
        if (_scale is { } scale) moved.LocalScale = Vector3.Lerp(_from.Scale, scale, t);
    }
}

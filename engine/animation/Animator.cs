using System.Numerics;

namespace Keel;

/// <summary>
/// Plays an <see cref="AnimatorTable"/>. It moves from marker to marker, so every one passed within a long frame fires, in
/// order, and what a listener changes holds for the rest of the frame's time.
/// </summary>
public sealed class Animator : Component, ILookTriggers
{
    // More changes of state in a single moment are a circle in the table.
    const int MostChanges = 64;

    /// <summary>Seconds from a pose that went ahead into the next state's.</summary>
    const float CatchUpBlend = 0.3f;

    [Authored] AnimatorTable? _table;
    [Authored] bool _usesUnscaledTime;
    [Authored] float _speed = 1;

    readonly Dictionary<string, float> _values = [];
    readonly PoseBlender _pose = new();
    readonly Dictionary<ClipState, StateBehaviour[]> _behaviours = [];
    ClipState? _state;
    string? _chosen;
    // The table's changes are looked through only when a parameter or the state is another than the last time.
    bool _mayChange;
    float _time;
    // How far the pose is ahead of the time that markers and changes of state go by.
    float _ahead;
    int _passes;
    int _nextMarker;

    /// <summary>Rules wait for these, not only looks.</summary>
    public Signal<ClipMarker> MarkerPassed { get; } = new();

    public Signal<ClipState> StateLeft { get; } = new();

    public Signal<ClipState> StateEntered { get; } = new();

    public AnimatorTable? Table
    {
        get => _table;
        set
        {
            _table = value;
            Reset();
        }
    }

    public bool UsesUnscaledTime { get => _usesUnscaledTime; set => _usesUnscaledTime = value; }

    /// <summary>Multiplies the speed of every state; 0 holds the pose.</summary>
    public float Speed { get => _speed; set => _speed = value; }

    public ClipState? CurrentState => _state;

    public string StateName => _state?.Name ?? "";

    /// <summary>Seconds of one pass at the present speed.</summary>
    public float StateLength => _state?.Clip is { } clip ? clip.Length / MathF.Max(ClipSpeed, 1e-4f) : 0;

    /// <summary>Passes done, and the share of the running one behind the point.</summary>
    public float NormalizedTime => _state?.Clip is { } clip ? _passes + _time / clip.Length : 0;

    float ClipSpeed =>
        _state is null ? 0 : _speed * _state.Speed * (_state.SpeedParameter.Length > 0 ? GetFloat(_state.SpeedParameter) : 1);

    public bool Has(string parameter) => _values.ContainsKey(parameter);

    /// <summary>A parameter that the table lacks is 0; setting it does nothing.</summary>
    public float GetFloat(string parameter) => _values.TryGetValue(parameter, out var value) ? value : 0;

    public int GetInt(string parameter) => (int)GetFloat(parameter);

    public bool GetBool(string parameter) => GetFloat(parameter) != 0;

    public void SetFloat(string parameter, float value)
    {
        if (!_values.TryGetValue(parameter, out var old) || old == value) return;
        _values[parameter] = value;
        _mayChange |= _table!.DependsOn(parameter);
    }

    public void SetInt(string parameter, int value) => SetFloat(parameter, value);

    public void SetBool(string parameter, bool value) => SetFloat(parameter, value ? 1 : 0);

    /// <summary>Holds until a change of state uses it up.</summary>
    public void SetTrigger(string parameter) => SetFloat(parameter, 1);

    public void ResetTrigger(string parameter) => SetFloat(parameter, 0);

    /// <summary>Goes to a state at once, as when a saved one is restored.</summary>
    public void Play(string state, float normalizedTime = 0)
    {
        if (_table?.Find(state) is not { } found)
        {
            Log.Warning($"There is no animation state '{state}'", this);
            return;
        }
        _chosen = FirstChoice()?.State;
        Enter(found, 0);
        if (found.Clip is not { } clip) return;
        _passes = (int)normalizedTime;
        _time = (normalizedTime - _passes) * clip.Length;
        _nextMarker = clip.Markers.TakeWhile(marker => marker.At < _time).Count();
        ShowPose(0);
    }

    /// <summary>Takes the pose that the parameters choose without blending: for what appears while time stands still.</summary>
    public void Settle()
    {
        if (_table is not null && FirstChoice() is { } choice) Play(choice.State);
    }

    protected internal override void OnCreated()
    {
        if (_values.Count == 0) Reset();
    }

    protected internal override void OnEnabled() => Animators.Add(this);

    protected internal override void OnDisabled() => Animators.Remove(this);

    void Reset()
    {
        _values.Clear();
        _behaviours.Clear();
        (_state, _chosen) = (null, null);
        if (_table is null) return;
        foreach (var parameter in _table.Parameters) _values[parameter.Name] = parameter.Default;
        if (_table.States.Count > 0) Enter(_table.States[0], 0);
    }

    internal void Advance()
    {
        if (_state is null) return;
        var frame = _usesUnscaledTime ? Clock.UnscaledDelta : Clock.Delta;
        var left = frame;
        for (var changes = 0; changes < MostChanges && IsActiveAndEnabled; changes++)
        {
            if (TakeChange(atEnd: false)) continue;
            var before = left;
            if (left <= 0 || !MoveToNextMoment(ref left)) break;
            if (left < before) changes = 0;
        }
        if (_state is { } state)
            foreach (var behaviour in BehavioursOf(state)) behaviour.OnStateUpdate(this, state);
        if (!_usesUnscaledTime && Clock.PictureDelta > 0) frame = MoveAhead(Clock.PictureDelta);
        ShowPose(frame);
    }

    /// <summary>While time stands still, only what nothing waits for goes on: a flag, or somebody who stands about.</summary>
    float MoveAhead(float seconds)
    {
        if (_state?.Clip is not { Loops: true, Markers.Count: 0 } clip) return 0;
        _ahead = (_ahead + seconds * ClipSpeed) % clip.Length;
        return seconds;
    }

    /// <summary>The model below it has been swapped.</summary>
    internal void FindPartsAgain() => _pose.Forget();

    /// <summary>Up to the next marker or the clip's end; false when the time ran out before.</summary>
    bool MoveToNextMoment(ref float left)
    {
        var speed = ClipSpeed;
        if (_state?.Clip is not { } clip || speed <= 0) return false;
        var marker = _nextMarker < clip.Markers.Count ? clip.Markers[_nextMarker] : null;
        var moment = marker?.At ?? clip.Length;
        if (!clip.Loops && _time >= clip.Length && marker is null) return TakeChange(atEnd: true);
        var needed = (moment - _time) / speed;
        if (needed > left)
        {
            _time += left * speed;
            left = 0;
            return false;
        }
        left -= MathF.Max(needed, 0);
        _time = moment;
        if (marker is not null)
        {
            _nextMarker++;
            MarkerPassed.Raise(marker);
            return true;
        }
        if (TakeChange(atEnd: true)) return true;
        if (!clip.Loops) return false;
        _passes++;
        _time = 0;
        _nextMarker = 0;
        return true;
    }

    // Lists are walked by index here: their enumerators would be garbage in every frame.
    bool TakeChange(bool atEnd)
    {
        if (!atEnd && !_mayChange) return false;
        if (!atEnd && TakeChoice()) return true;
        var changes = _table!.Changes;
        for (var i = 0; i < changes.Count; i++)
        {
            var change = changes[i];
            if (change.AtEnd != atEnd || !Fits(change) || _table.Find(change.To) is not { } target) continue;
            for (var k = 0; k < change.When.Count; k++)
                if (IsTrigger(change.When[k].Parameter)) _values[change.When[k].Parameter] = 0;
            Enter(target, change.Blend);
            return true;
        }
        if (!atEnd) _mayChange = false;
        return false;
    }

    bool TakeChoice()
    {
        var (choice, before) = (FirstChoice(), _chosen);
        _chosen = choice?.State;
        if (choice is null || _chosen == before || _chosen == StateName) return false;
        Enter(_table!.Find(choice.State)!, choice.Blend);
        return true;
    }

    AnimatorChoice? FirstChoice()
    {
        var choices = _table!.Choices;
        for (var i = 0; i < choices.Count; i++)
            if (AllHold(choices[i].When)) return choices[i];
        return null;
    }

    bool Fits(AnimatorChange change) =>
        (change.From.Count > 0 ? change.From.Contains(StateName) : change.To != StateName) && AllHold(change.When);

    bool AllHold(IReadOnlyList<AnimatorCondition> conditions)
    {
        for (var i = 0; i < conditions.Count; i++)
            if (!conditions[i].Holds(GetFloat(conditions[i].Parameter))) return false;
        return true;
    }

    bool IsTrigger(string name)
    {
        var parameters = _table!.Parameters;
        for (var i = 0; i < parameters.Count; i++)
            if (parameters[i].Name == name) return parameters[i].Kind == ParameterKind.Trigger;
        return false;
    }

    void Enter(ClipState state, float blend)
    {
        if (_state is { } old)
        {
            foreach (var behaviour in BehavioursOf(old)) behaviour.OnStateExit(this, old);
            StateLeft.Raise(old);
        }
        _state = state;
        _time = 0;
        _passes = 0;
        _nextMarker = 0;
        _mayChange = true;
        _pose.Begin(_ahead > 0 ? MathF.Max(blend, CatchUpBlend) : blend);
        _ahead = 0;
        foreach (var behaviour in BehavioursOf(state)) behaviour.OnStateEnter(this, state);
        StateEntered.Raise(state);
    }

    StateBehaviour[] BehavioursOf(ClipState state)
    {
        if (state.Behaviours.Count == 0) return [];
        if (_behaviours.TryGetValue(state, out var own)) return own;
        return _behaviours[state] = [.. state.Behaviours.Select(behaviour => behaviour.Copy())];
    }

    void ShowPose(float seconds)
    {
        var clip = _state?.Clip;
        _pose.Show(Transform, clip, _ahead > 0 ? (_time + _ahead) % clip!.Length : _time, seconds);
    }
}

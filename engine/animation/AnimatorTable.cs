namespace Keel;

/// <summary>Which clip plays when: parameters choose a state, a state plays a clip.</summary>
public sealed class AnimatorTable : Asset
{
    [Authored] AnimatorParameter[] _parameters = [];
    [Authored] AnimatorState[] _states = [];
    [Authored] AnimatorChange[] _changes = [];

    public AnimatorTable() { }

    public AnimatorTable(string name, AnimatorParameter[] parameters, AnimatorState[] states, params AnimatorChange[] changes)
    {
        Name = name;
        (_parameters, _states, _changes) = (parameters, states, changes);
    }

    public IReadOnlyList<AnimatorParameter> Parameters => _parameters;

    /// <summary>The first one is where every animator begins.</summary>
    public IReadOnlyList<AnimatorState> States => _states;

    /// <summary>The first that fits wins.</summary>
    public IReadOnlyList<AnimatorChange> Changes => _changes;

    public AnimatorState? Find(string state) => Array.Find(_states, candidate => candidate.Name == state);
}

public enum ParameterKind { Bool, Int, Float, Trigger }

public sealed class AnimatorParameter
{
    [Authored] string _name = "";
    [Authored] ParameterKind _kind;
    [Authored] float _default;

    public AnimatorParameter() { }

    public AnimatorParameter(string name, ParameterKind kind, float initial = 0) =>
        (_name, _kind, _default) = (name, kind, initial);

    public string Name => _name;

    public ParameterKind Kind => _kind;

    public float Default => _default;
}

public sealed class AnimatorState
{
    [Authored] string _name = "";
    [Authored] PoseClip? _clip;
    [Authored] float _speed = 1;
    [Authored] string _speedParameter = "";

    public AnimatorState() { }

    public AnimatorState(string name, PoseClip? clip, float speed = 1, string speedParameter = "") =>
        (_name, _clip, _speed, _speedParameter) = (name, clip, speed, speedParameter);

    public string Name => _name;

    /// <summary>None stands still.</summary>
    public PoseClip? Clip => _clip;

    public float Speed => _speed;

    /// <summary>A number that multiplies the speed.</summary>
    public string SpeedParameter => _speedParameter;
}

/// <summary>From one state, or any, to another, when all conditions hold.</summary>
public sealed class AnimatorChange
{
    [Authored] string _from = "";
    [Authored] string _to = "";
    [Authored] AnimatorCondition[] _when = [];
    [Authored] bool _atEnd;
    [Authored] float _blend = 0.15f;

    public AnimatorChange() { }

    public AnimatorChange(string from, string to, bool atEnd = false, float blend = 0.15f, params AnimatorCondition[] when) =>
        (_from, _to, _atEnd, _blend, _when) = (from, to, atEnd, blend, when);

    /// <summary>Empty for any state but the target itself.</summary>
    public string From => _from;

    public string To => _to;

    public IReadOnlyList<AnimatorCondition> When => _when;

    /// <summary>Waits for the end of the clip's running pass.</summary>
    public bool AtEnd => _atEnd;

    /// <summary>Seconds in which the old pose fades into the new one.</summary>
    public float Blend => _blend;
}

public enum Comparison { Is, IsNot, Above, Below }

public sealed class AnimatorCondition
{
    [Authored] string _parameter = "";
    [Authored] Comparison _compare;
    [Authored] float _value = 1;

    public AnimatorCondition() { }

    public AnimatorCondition(string parameter, Comparison compare = Comparison.Is, float value = 1) =>
        (_parameter, _compare, _value) = (parameter, compare, value);

    public string Parameter => _parameter;

    public bool Holds(float actual) => _compare switch
    {
        Comparison.Is => actual == _value,
        Comparison.IsNot => actual != _value,
        Comparison.Above => actual > _value,
        _ => actual < _value,
    };
}

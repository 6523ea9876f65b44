namespace Keel;

/// <summary>Which clip plays when: parameters choose a state, a state plays a clip.</summary>
public sealed class AnimatorTable : Asset, IChecked
{
    [Authored] AnimatorParameter[] _parameters = [];
    [Authored] ClipState[] _states = [];
    [Authored] AnimatorChange[] _changes = [];

    public AnimatorTable() { }

    public AnimatorTable(string name, AnimatorParameter[] parameters, ClipState[] states, params AnimatorChange[] changes)
    {
        Name = name;
        (_parameters, _states, _changes) = (parameters, states, changes);
    }

    public IReadOnlyList<AnimatorParameter> Parameters => _parameters;

    /// <summary>The first one is where every animator begins.</summary>
    public IReadOnlyList<ClipState> States => _states;

    /// <summary>The first that fits wins.</summary>
    public IReadOnlyList<AnimatorChange> Changes => _changes;

    public ClipState? Find(string name)
    {
        foreach (var state in _states)
            if (state.Name == name) return state;
        return null;
    }

    public IEnumerable<string> FindFaults()
    {
        string[] states = [.. _states.Select(state => state.Name)];
        string[] parameters = [.. _parameters.Select(parameter => parameter.Name)];
        var namedStates = _changes.SelectMany(change => change.From.Append(change.To));
        var namedParameters = _changes.SelectMany(change => change.When).Select(condition => condition.Parameter)
            .Concat(_states.Select(state => state.SpeedParameter).Where(name => name.Length > 0));
        return
        [
            .. namedStates.Except(states).Select(name => $"there is no state '{name}'{Spelling.Suggest(name, states)}"),
            .. namedParameters.Except(parameters)
                .Select(name => $"there is no parameter '{name}'{Spelling.Suggest(name, parameters)}"),
            .. states.CountBy(name => name).Where(name => name.Value > 1).Select(name => $"there are two states '{name.Key}'"),
        ];
    }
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

/// <summary>From one state, or any, to another, when all conditions hold.</summary>
public sealed class AnimatorChange
{
    [Authored] string _from = "";
    [Authored] string _to = "";
    [Authored] AnimatorCondition[] _when = [];
    [Authored] bool _atEnd;
    [Authored] float _blend = 0.15f;
    string[]? _sources;

    public AnimatorChange() { }

    public AnimatorChange(string from, string to, bool atEnd = false, float blend = 0.15f, params AnimatorCondition[] when) =>
        (_from, _to, _atEnd, _blend, _when) = (from, to, atEnd, blend, when);

    /// <summary>Written with spaces between them; none for any state but the target itself.</summary>
    public IReadOnlyList<string> From => _sources ??= _from.Split(' ', StringSplitOptions.RemoveEmptyEntries);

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

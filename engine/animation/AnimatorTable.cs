namespace Keel;

/// <summary>Which clip plays when: parameters choose a state, a state plays a clip.</summary>
public sealed class AnimatorTable : Asset, IChecked
{
    [Authored] AnimatorParameter[] _parameters = [];
    [Authored] ClipState[] _states = [];
    [Authored] AnimatorChange[] _changes = [];
    [Authored] AnimatorChoice[] _choices = [];

    HashSet<string>? _decisive;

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

    /// <summary>
    /// The first that fits names the state that the parameters ask for. It is entered whenever that becomes another one, so
    /// changes may lead on from it without being called back.
    /// </summary>
    public IReadOnlyList<AnimatorChoice> Choices => _choices;

    IEnumerable<AnimatorCondition> Conditions =>
        _changes.SelectMany(change => change.When).Concat(_choices.SelectMany(choice => choice.When));

    protected internal override void OnLoaded()
    {
        _decisive = null;
        ReadValues();
    }

    /// <summary>False for a parameter that no condition names, as one that only sets a clip's speed.</summary>
    internal bool DependsOn(string parameter) =>
        (_decisive ??= [.. Conditions.Select(condition => condition.Parameter)]).Contains(parameter);

    public ClipState? Find(string name)
    {
        foreach (var state in _states)
            if (state.Name == name) return state;
        return null;
    }

    /// <summary>The state that these values ask for; parameters that aren't named have their defaults.</summary>
    public ClipState? Choose(IReadOnlyDictionary<string, float> values)
    {
        ReadValues();
        var all = _parameters.ToDictionary(each => each.Name, each => values.GetValueOrDefault(each.Name, each.Default));
        var choice = Array.Find(_choices, choice => choice.When.All(when => when.Holds(all.GetValueOrDefault(when.Parameter))));
        return choice is null ? null : Find(choice.State);
    }

    public IEnumerable<string> FindFaults()
    {
        string[] states = [.. _states.Select(state => state.Name)];
        string[] parameters = [.. _parameters.Select(parameter => parameter.Name)];
        var namedStates = _changes.SelectMany(change => change.From.Append(change.To))
            .Concat(_choices.Select(choice => choice.State));
        var namedParameters = Conditions.Select(condition => condition.Parameter)
            .Concat(_states.Select(state => state.SpeedParameter).Where(name => name.Length > 0));
        return
        [
            .. namedStates.Except(states).Select(name => $"there is no state '{name}'{Spelling.Suggest(name, states)}"),
            .. namedParameters.Except(parameters)
                .Select(name => $"there is no parameter '{name}'{Spelling.Suggest(name, parameters)}"),
            .. states.CountBy(name => name).Where(name => name.Value > 1).Select(name => $"there are two states '{name.Key}'"),
            .. ReadValues(),
        ];
    }

    /// <summary>Answers what couldn't be read.</summary>
    List<string> ReadValues()
    {
        List<string> faults = [];
        foreach (var parameter in _parameters)
            foreach (var condition in Conditions.Where(condition => condition.Parameter == parameter.Name))
                faults.AddRange(condition.ReadValues(parameter).Select(word => $"'{word}' isn't a value of '{parameter.Name}'"));
        return faults;
    }
}

/// <summary>A state, and when the parameters ask for it.</summary>
public sealed class AnimatorChoice
{
    [Authored] string _state = "";
    [Authored] AnimatorCondition[] _when = [];
    [Authored] float _blend = 0.2f;

    public string State => _state;

    public IReadOnlyList<AnimatorCondition> When => _when;

    /// <summary>Seconds in which the old pose fades into the new one.</summary>
    public float Blend => _blend;
}

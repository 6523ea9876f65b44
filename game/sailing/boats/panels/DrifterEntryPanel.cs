namespace WrackleGame;

/// <summary>A drifter's name; a click selects the drifter.</summary>
public sealed class DrifterEntry : UiElement
{
    [Authored] Label _nameText = null!;
    [Authored] Button _button = null!;

    Agent? _agent;

    protected override void OnCreated() => _button.Clicked.Add(SelectDrifter);

    public void Initialize(Agent agent) => (_agent, _nameText.Text) = (agent, agent.Name);

    public void SelectDrifter()
    {
        if (_agent.Exists()) Selector.Select(_agent.SceneObject, ObjectType.Agent, playSelectionSound: true);
    }
}

/// <summary>A list of seats: first those who sit, then the empty ones.</summary>
public sealed class DrifterEntryPanel : UiElement
{
    [Authored] ChildBehaviourCache<DrifterEntry> _drifterEntries = new();
    [Authored] ChildSceneObjectCache _emptyDrifters = new();

    public void UpdateDrifter(Agent? agent) => UpdateDrifters(agent.Exists() ? [agent] : [], capacity: 1);

    public void UpdateDrifters(ReadOnlySpan<Agent> agents, int capacity)
    {
        _drifterEntries.Reset();
        foreach (var agent in agents)
        {
            var entry = _drifterEntries.Get(active: true, out var index);
            entry.Initialize(agent);
            if (entry.Transform.SiblingIndex != index) entry.Transform.SiblingIndex = index;
        }
        _drifterEntries.Trim();
        _emptyDrifters.Reset();
        for (var seat = agents.Length; seat < capacity; seat++) _emptyDrifters.Get(active: true);
        _emptyDrifters.Trim();
    }
}

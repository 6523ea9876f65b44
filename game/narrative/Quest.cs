using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>A task of the story that has begun.</summary>
public sealed class Quest(QuestProperties properties)
{
    readonly Dictionary<int, object> _variables = [];

    public QuestProperties Properties => properties;

    /// <summary>Remembers something that it has put into the world.</summary>
    public void SetVariableValue(int id, object value) => _variables[id] = value;

    public bool TryGetVariableValue<T>(int id, [NotNullWhen(true)] out T? value) where T : class =>
        (value = _variables.GetValueOrDefault(id) as T) is not null;
}

public sealed class QuestEvent(GameEventType eventType, Quest quest) : GameEvent(eventType)
{
    public Quest Quest => quest;
}

using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Names a variable of a quest from outside it.</summary>
public sealed class QuestVariableReference
{
    [Authored] QuestProperties? _questProperties;
    [Authored] int _variableId;

    public bool IsQuestActive => _questProperties is not null && StoryManager.IsQuestActive(_questProperties);

    /// <param name="quest">None takes the one active quest of the definition.</param>
    public bool TryGetValue<T>([NotNullWhen(true)] out T? value, Quest? quest = null) where T : class =>
        (value = (quest ?? FindActiveQuest())?.GetVariableValue<T>(_variableId)) is not null;

    public T? GetValue<T>() where T : class => TryGetValue<T>(out var value) ? value : null;

    Quest? FindActiveQuest()
    {
        var quests = GameManager.StoryManager?.ActiveQuests.Where(quest => quest.Properties == _questProperties).ToList() ?? [];
        if (quests is [var only]) return only;
        var found = quests.Count == 0 ? "No active quest" : "Multiple active quests";
        Log.Error($"Unable to get quest variable value; {found} found with quest properties '{_questProperties}'");
        return null;
    }
}

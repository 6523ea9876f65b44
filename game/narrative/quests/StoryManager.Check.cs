namespace WrackleGame;

public sealed partial class StoryManager : ICrossChecked
{
    public IEnumerable<string> FindFaults(IReadOnlyList<Asset> assets)
    {
        // A scene without the story, such as a test's own, starts its quests by other means.
        if (_storyModeScenario is null) return [];
        var starters = assets.Where(asset => asset is PersistentProperties).SelectMany(AuthoredRecords.Within)
            .OfType<IQuestStarter>();
        return assets.OfType<QuestProperties>()
            .Except([.. starters.Select(starter => starter.QuestToStart), _distressSignalQuest])
            .Select(quest => $"nothing starts the quest '{quest}'");
    }
}

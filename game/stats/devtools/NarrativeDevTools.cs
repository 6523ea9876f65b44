/*
 * Lists the quests in a dropdown, starts the chosen one and completes the newest active one. The
 * options are added in the order of _quests, so the selected index also finds the quest; sorting
 * or filtering only one of them would start the wrong quest.
 */
namespace WrackleGame;

/// <summary>Starts a quest, and completes the latest one.</summary>
public sealed class NarrativeDevTools : Component
{
    [Authored] Dropdown _questDropdown = null!;
    [Authored] Button _startButton = null!, _skipButton = null!;

    QuestProperties[] _quests = [];

    protected override void OnCreated()
    {
        // A distress call needs somebody who calls.
        _quests = [.. Assets.All<QuestProperties>().Where(quest => quest.QuestType != QuestType.DistressSignal)
            .OrderBy(quest => quest.Name, StringComparer.Ordinal)];
        _questDropdown.ClearOptions();
        _questDropdown.AddOptions(_quests.Select(quest => quest.Name));
        _startButton.Clicked.Add(StartSelectedQuest);
        _skipButton.Clicked.Add(SkipCurrentQuest);
    }

    public void StartSelectedQuest() => StoryManager.StartQuest(_quests[_questDropdown.Value], null);

    public static void SkipCurrentQuest()
    {
        var active = GameManager.StoryManager!.ActiveQuests;
        if (active.Count > 1)
            Log.Error("This cheat was designed with only one active quest at a time in mind; there are currently multiple and "
                + "we'll just pick the latest. Please contact a dev to adapt this if needed.");
        // Takes the last in the list: with A, B and C active only C is completed, and with none
        // nothing happens.
        if (active.Count > 0) active[^1].SetCompleted();
    }
}

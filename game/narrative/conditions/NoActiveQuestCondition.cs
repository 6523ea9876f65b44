namespace WrackleGame;

public sealed class NoActiveQuestCondition : IScenarioTriggerableCondition
{
    public bool IsMet() => !StoryManager.HasAnyActiveQuest();
}

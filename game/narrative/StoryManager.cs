namespace WrackleGame;

/// <summary>Quests and the story they tell.</summary>
public sealed class StoryManager : SceneBehaviour
{
    public void Initialize() { }
}

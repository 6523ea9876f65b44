namespace WrackleGame;

/// <summary>Rings a button while a lesson waits for what it does.</summary>
public sealed class LessonMark : Component
{
    [Authored] QuestProperties _lesson = null!;

    /// <summary>The id of the lesson's objective.</summary>
    [Authored] int _objective;

    [Authored] SceneObject _mark = null!;

    protected override void OnFrame() => _mark.SetActive(
        StoryManager.TryGetQuest(_lesson, out var lesson) && lesson.Objectives?.Find(_objective)?.IsCompleted() == false);
}

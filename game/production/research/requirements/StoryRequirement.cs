namespace WrackleGame;

/// <summary>What it unlocks waits for somebody whom only the story sends.</summary>
public sealed class StoryRequirement : TechTreeRequirement
{
    public override bool IsMet() => WorldManager.GameMode != GameMode.Classic;

    public override string GetText() => OnlyInStory ?? "";
}

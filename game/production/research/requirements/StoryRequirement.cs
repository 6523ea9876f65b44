namespace WrackleGame;

/// <summary>What it unlocks waits for somebody whom only the story sends.</summary>
public sealed class StoryRequirement : TechTreeRequirement
{
    protected override bool NeedsStory => true;

    public override bool IsMet() => WorldManager.GameMode != GameMode.Classic;

    protected override string Describe() => "";
}

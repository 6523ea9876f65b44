namespace WrackleGame;

/// <summary>Birds that leave in the morning. "%SHORTAGE%" in its tooltip is why the town has no food for them.</summary>
public sealed class BirdLeavingWarningBubble : BirdWarningBubble, ITextVariables
{
    [Authored] ItemProperties _food = null!;

    protected override GameEventType ChangeEvent => GameEventType.BirdVitalsUpdated;

    public string ReplaceVariables(string text)
    {
        var shortage = GameManager.ResourceManager!.ExplainShortage([new(_food, 1)]);
        return text.Replace("%SHORTAGE%", shortage == "" ? "" : $"\n{shortage}", StringComparison.Ordinal);
    }

    protected override bool IsAffected(Bird bird) => bird.IsLeaving;
}

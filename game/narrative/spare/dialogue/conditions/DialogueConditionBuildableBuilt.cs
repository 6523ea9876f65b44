/*
 * Met once the statistics count at least the required number of this buildable as built.
 */
namespace WrackleGame;

public sealed class DialogueConditionBuildableBuilt : IDialogueCondition
{
    [Authored] BuildableProperties _buildable = null!;
    [Authored] int _requiredCount = 1;

    public bool IsMet() => GameManager.GameStatsManager.GetBuildablesBuiltCount(_buildable) >= _requiredCount;
}

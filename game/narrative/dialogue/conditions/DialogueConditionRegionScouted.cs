namespace WrackleGame;

/// <summary>Somebody has had a look round from a lookout.</summary>
public sealed class DialogueConditionRegionScouted : IDialogueCondition
{
    public bool IsMet() => GameManager.GameStatsManager.RegionsScoutedCount > 0;
}

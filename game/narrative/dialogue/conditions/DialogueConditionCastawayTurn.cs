namespace WrackleGame;

/// <summary>Lets lines take turns: each announces one castaway, and after the last it's the first one's turn again.</summary>
public sealed class DialogueConditionCastawayTurn : IDialogueCondition
{
    [Authored] int _turn;
    [Authored, Limit(1)] int _turns = 1;

    public bool IsMet() => GameStatsManager.GetActorStat(ActorType.Agent, ActorStat.SpawnedCount) % _turns == _turn;
}

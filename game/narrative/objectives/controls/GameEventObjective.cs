namespace WrackleGame;

/// <summary>Waits for the next event of a type, whatever it carries.</summary>
public sealed class GameEventObjective : QuestObjectiveBase
{
    [Authored] GameEventType _gameEventType;

    public override void Initialize() => CompleteOn(_gameEventType);
}

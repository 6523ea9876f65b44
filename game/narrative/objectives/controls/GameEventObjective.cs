namespace WrackleGame;

/// <summary>Waits for the next event of a type, whatever it carries.</summary>
public sealed class GameEventObjective : QuestObjectiveBase
{
    [Authored] GameEventType _gameEventType;

    /// <summary>Where the player raises it, if that is a building's doing.</summary>
    [Authored] BuildableProperties? _raisedAt;

    public override object? Way => _raisedAt is { } place ? Community.PlayerCommunity?.ReturnLastBuilt(place) : null;

    public override void Initialize() => CompleteOn(_gameEventType);
}

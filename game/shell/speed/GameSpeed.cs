namespace WrackleGame;

/// <summary>Ordinals, not factors: how fast each runs is authored.</summary>
public enum GameSpeed
{
    /// <summary>The menus' pause; it remembers the speed to return to.</summary>
    Paused = -1,
    /// <summary>The player's own stop.</summary>
    Zero = 0,
    One = 1,
    Two = 2,
    Three = 3,
    Four = 4,
    Eight = 5,
    Sixteen = 6,
}

public sealed class GameSpeedChangedEvent(GameSpeed gameSpeed, GameSpeed zeroedGameSpeed)
    : GameEvent(GameEventType.GameSpeedChange)
{
    public GameSpeed GameSpeed => gameSpeed;

    public GameSpeed ZeroedGameSpeed => zeroedGameSpeed;
}

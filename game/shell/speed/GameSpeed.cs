namespace WrackleGame;

/// <summary>Ordinals, not factors: how fast each runs is authored.</summary>
public enum GameSpeed
{
    /// <summary>The menus' pause.</summary>
    Paused = -1,
    /// <summary>The player's own stop, or a tool's.</summary>
    Zero = 0,
    One = 1,
    Two = 2,
    Three = 3,
    Four = 4,
    Eight = 5,
    Sixteen = 6,
}

/// <summary>What overrules the player's speed; the first that is set counts.</summary>
[Flags]
public enum GameSpeedFlags
{
    None = 0,
    Menu = 1,
    /// <summary>Time runs, whoever stopped it.</summary>
    Film = 2,
    /// <summary>The player's own.</summary>
    Stop = 4,
    Tool = 8,
    /// <summary>Slows time down.</summary>
    Talk = 16,
}

public sealed class GameSpeedChangedEvent(GameSpeed gameSpeed, GameSpeed zeroedGameSpeed)
    : GameEvent(GameEventType.GameSpeedChange)
{
    public GameSpeed GameSpeed => gameSpeed;

    public GameSpeed ZeroedGameSpeed => zeroedGameSpeed;
}

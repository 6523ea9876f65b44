namespace WrackleGame;

/// <summary>
/// A button of one game speed. While time stands, the one that stops it and that of the last running speed are both on.
/// </summary>
public sealed class GameSpeedToggle : UIInteractableToggle
{
    [Authored] GameSpeed _gameSpeed = GameSpeed.One;

    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, OnGameSpeedChange);
    }

    protected override void OnStarted()
    {
        base.OnStarted();
        Show(GameSpeedManager.GameSpeed, GameSpeedManager.ZeroedGameSpeed);
    }

    public override void Toggle(bool toggled, bool sendEvent)
    {
        // The buttons can be reached beside a menu, but its pause isn't theirs to end.
        if (GameSpeedManager.GameSpeed == GameSpeed.Paused)
        {
            base.Toggle(!toggled, sendEvent: false);
            return;
        }
        // The running speed's own button can't switch it off; while time stands, it lets it run again.
        base.Toggle(_gameSpeed != GameSpeed.Zero || toggled, sendEvent);
        if (_gameSpeed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        else GameSpeedManager.SetGameSpeed(_gameSpeed, sendEvent: true);
    }

    void OnGameSpeedChange(GameEvent? gameEvent)
    {
        if (gameEvent is GameSpeedChangedEvent speed) Show(speed.GameSpeed, speed.ZeroedGameSpeed);
    }

    void Show(GameSpeed speed, GameSpeed zeroed) =>
        base.Toggle(_gameSpeed == speed || _gameSpeed == zeroed, sendEvent: false);
}

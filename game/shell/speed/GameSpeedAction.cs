namespace WrackleGame;

/// <summary>One speed as an entry of a menu. That of <see cref="GameSpeed.Zero"/> stops time and starts it again.</summary>
public sealed class GameSpeedAction : SimpleAction
{
    [Authored] GameSpeed _gameSpeed = GameSpeed.One;

    public override bool IsInteractable => GameSpeedManager.GameSpeed != GameSpeed.Paused;

    public override bool IsSelected => GameSpeedManager.GameSpeed == _gameSpeed;

    public override void Trigger()
    {
        if (_gameSpeed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        else if (IsInteractable) GameSpeedManager.SetGameSpeed(_gameSpeed, sendEvent: true);
    }
}

namespace WrackleGame;

/// <summary>Its sign is the speed at which the game runs.</summary>
public sealed class DPadGameSpeedButtonProperties : DPadButtonProperties
{
    [Authored] Sprite _iconPaused = null!, _icon1x = null!, _icon2x = null!, _icon3x = null!;

    public override void Enable(Image image)
    {
        base.Enable(image);
        GameEventDispatcher.AddListener(GameEventType.GameSpeedChange, ShowSpeed);
        ShowSpeed(null);
    }

    public override void Disable()
    {
        GameEventDispatcher.RemoveListener(GameEventType.GameSpeedChange, ShowSpeed);
        base.Disable();
    }

    void ShowSpeed(GameEvent? gameEvent)
    {
        if (!Image.Exists()) return;
        // A menu's pause isn't announced when it ends: the sign shows the speed that follows it.
        var speed = GameSpeedManager.GameSpeed == GameSpeed.Paused
            ? GameSpeedManager.ZeroedGameSpeed
            : GameSpeedManager.GameSpeed;
        Image.Sprite = speed switch
        {
            GameSpeed.Zero => _iconPaused,
            GameSpeed.One => _icon1x,
            GameSpeed.Two => _icon2x,
            _ => _icon3x,
        };
    }
}

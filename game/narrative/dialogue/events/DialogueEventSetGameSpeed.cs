/*
 * Changes the game speed: zero goes through the toggle, another speed is set directly and sends
 * its event.
 */
namespace WrackleGame;

public sealed class DialogueEventSetGameSpeed : IDialogueEvent
{
    [Authored] GameSpeed _speed = GameSpeed.One;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_speed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        else GameSpeedManager.SetGameSpeed(_speed, sendEvent: true);
    }
}

namespace WrackleGame;

public sealed class DialogueEventSetGameSpeed : IDialogueEvent
{
    [Authored] GameSpeed _speed = GameSpeed.One;

    public void TriggerEvent(Dialogue? dialogue)
    {
        if (_speed == GameSpeed.Zero) GameSpeedManager.ToggleGameSpeedZero();
        // The speed that the talk runs at anyway is no choice of the player's, which would outlast the talk.
        else if (_speed != GameSpeedManager.GameSpeed) GameSpeedManager.SetGameSpeed(_speed, sendEvent: true);
    }
}

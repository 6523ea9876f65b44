namespace WrackleGame;

public sealed class SettingsEvent(GameEventType type) : GameEvent(type)
{
    public float UIScale { get; init; }

    public static void DispatchUIScaleChangedEvent(float scale) =>
        new SettingsEvent(GameEventType.UIScaleSettingChanged) { UIScale = scale }.Dispatch();
}

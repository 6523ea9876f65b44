namespace Keel;

/// <summary>A device that the player holds: the keyboard, the mouse, the screen or one of the gamepads.</summary>
public sealed record InputController(DeviceKind Kind, int Pad = 0, GamepadModel Model = GamepadModel.Standard)
{
    public static readonly InputController Keyboard = new(DeviceKind.Keyboard);
    public static readonly InputController Mouse = new(DeviceKind.Mouse);
    public static readonly InputController Touch = new(DeviceKind.Touch);

    public static InputController Of(Gamepad pad) => new(DeviceKind.Gamepad, pad.Id, pad.Model);
}

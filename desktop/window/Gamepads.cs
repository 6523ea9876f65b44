using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Gamepads may come and go at any time.</summary>
sealed unsafe class Gamepads : IDisposable
{
    const int MillisecondsBetweenLooks = 10;

    readonly HashSet<int> _known = [];
    Thread? _watch;
    volatile bool _isOver;

    public void Dispose()
    {
        _isOver = true;
        _watch?.Join();
    }

    public void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_GAMEPAD_ADDED:
                Connect(happened.gdevice.which);
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_REMOVED:
                var gone = SDL_GetGamepadFromID(happened.gdevice.which);
                if (gone != null) SDL_CloseGamepad(gone);
                if (_known.Remove((int)happened.gdevice.which)) Devices.Post(new PadDisconnected((int)happened.gdevice.which));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_DOWN or SDL_EventType.SDL_EVENT_GAMEPAD_BUTTON_UP:
                // Buttons beyond the common ones (paddles, touch pads) have no name in the game.
                if (happened.gbutton.button <= (byte)PadButton.Right)
                    Devices.Post(new PadButtonEvent(
                        (int)happened.gbutton.which, (PadButton)happened.gbutton.button, happened.gbutton.down));
                break;
            case SDL_EventType.SDL_EVENT_GAMEPAD_AXIS_MOTION:
                if (happened.gaxis.axis <= (byte)PadAxis.RightTrigger)
                    Devices.Post(
                        new PadAxisEvent((int)happened.gaxis.which, (PadAxis)happened.gaxis.axis, ValueOf(happened.gaxis)));
                break;
        }
    }

    void Connect(SDL_JoystickID id)
    {
        var pad = SDL_OpenGamepad(id);
        if (pad == null || !_known.Add((int)id)) return;
        Devices.Post(
            new PadConnected((int)id, SDL_GetGamepadName(pad) ?? "Gamepad", ModelOf(SDL_GetGamepadType(pad)), GuidOf(id)));
        if (_watch is not null) return;
        _watch = new(Watch) { Name = "Gamepads", IsBackground = true };
        _watch.Start();
    }

    /// <summary>
    /// Many drivers tell only what is held when they are asked. Asked once a frame, they would miss a short press in a slow one.
    /// What they tell waits in the queue of events for the next frame.
    /// </summary>
    void Watch()
    {
        while (!_isOver)
        {
            SDL_UpdateGamepads();
            SDL_Delay(MillisecondsBetweenLooks);
        }
    }

    static string GuidOf(SDL_JoystickID id)
    {
        var text = stackalloc byte[33];
        SDL_GUIDToString(SDL_GetGamepadGUIDForID(id), text, 33);
        return Guid.TryParse(Marshal.PtrToStringUTF8((nint)text), out var guid) ? guid.ToString() : "";
    }

    static float ValueOf(SDL_GamepadAxisEvent axis)
    {
        var value = Math.Clamp(axis.value / 32767f, -1, 1);
        return (PadAxis)axis.axis is PadAxis.LeftY or PadAxis.RightY ? -value : value;
    }

    static GamepadModel ModelOf(SDL_GamepadType type) => type switch
    {
        SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOX360 => GamepadModel.Xbox360,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_XBOXONE => GamepadModel.XboxOne,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_PS3 or SDL_GamepadType.SDL_GAMEPAD_TYPE_PS4 => GamepadModel.DualShock4,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_PS5 => GamepadModel.DualSense,
        >= SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_PRO
            and <= SDL_GamepadType.SDL_GAMEPAD_TYPE_NINTENDO_SWITCH_JOYCON_PAIR => GamepadModel.SwitchPro,
        SDL_GamepadType.SDL_GAMEPAD_TYPE_STEAM => GamepadModel.Steam,
        _ => GamepadModel.Standard,
    };
}

using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Hands the system's events on to the game, one by one and in order.</summary>
sealed unsafe class WindowEvents(GameWindow window, DisplaySettings settings) : IDisposable
{
    readonly Gamepads _gamepads = new();

    /// <summary>Takes what has happened; waits up to so long for something to happen.</summary>
    public void Take(int waitMilliseconds = 0)
    {
        SDL_Event happened;
        if (waitMilliseconds > 0 && SDL_WaitEventTimeout(&happened, waitMilliseconds)) Handle(happened);
        while (SDL_PollEvent(&happened)) Handle(happened);
    }

    public void Dispose() => _gamepads.Dispose();

    void Handle(in SDL_Event happened)
    {
        switch (happened.Type)
        {
            case SDL_EventType.SDL_EVENT_QUIT:
                WrackleGame.GameManager.QuitToDesktop();
                // The game has a question first, which a minimised window couldn't show.
                if (!App.QuitRequested && window.IsHidden) SDL_RestoreWindow(window.Handle);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_PIXEL_SIZE_CHANGED or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_SCALE_CHANGED
                or SDL_EventType.SDL_EVENT_WINDOW_SAFE_AREA_CHANGED:
                window.TellScreen();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESIZED or SDL_EventType.SDL_EVENT_WINDOW_MAXIMIZED
                or SDL_EventType.SDL_EVENT_WINDOW_DISPLAY_CHANGED
                or SDL_EventType.SDL_EVENT_DISPLAY_ADDED or SDL_EventType.SDL_EVENT_DISPLAY_REMOVED:
                settings.Follow();
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MINIMIZED or SDL_EventType.SDL_EVENT_WINDOW_HIDDEN:
                App.SetPaused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_RESTORED or SDL_EventType.SDL_EVENT_WINDOW_SHOWN:
                settings.Follow();
                App.SetPaused(false);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_MOUSE_LEAVE:
                Devices.Post(new MouseLeft());
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_GAINED:
                App.SetFocused(true);
                break;
            case SDL_EventType.SDL_EVENT_WINDOW_FOCUS_LOST:
                Devices.ReleaseAll();
                App.SetFocused(false);
                break;
            case SDL_EventType.SDL_EVENT_KEY_DOWN or SDL_EventType.SDL_EVENT_KEY_UP:
                Devices.Post(new KeyEvent(KeyNames.FromScancode(happened.key.scancode), happened.key.down, happened.key.repeat));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_INPUT:
                Devices.Post(new TextTyped(Text(happened.text.text)));
                break;
            case SDL_EventType.SDL_EVENT_TEXT_EDITING:
                Devices.Post(new TextComposing(Text(happened.edit.text), Math.Max(0, happened.edit.start)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_MOTION:
                var move = happened.motion;
                Devices.Post(new MouseMoved(Pixel(move.x, move.y), new Vector2(move.xrel, -move.yrel) * Density));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_BUTTON_DOWN or SDL_EventType.SDL_EVENT_MOUSE_BUTTON_UP:
                if (ButtonOf(happened.button.Button) is { } button)
                    Devices.Post(new MouseButtonEvent(button, happened.button.down, Pixel(happened.button.x, happened.button.y)));
                break;
            case SDL_EventType.SDL_EVENT_MOUSE_WHEEL:
                var wheel = happened.wheel;
                // A wheel set to scroll "naturally" turns the page, but it must not turn the game's zoom.
                var sign = wheel.direction == SDL_MouseWheelDirection.SDL_MOUSEWHEEL_FLIPPED ? -1 : 1;
                Devices.Post(new MouseWheel(new Vector2(wheel.x, wheel.y) * sign, Pixel(wheel.mouse_x, wheel.mouse_y)));
                break;
            case SDL_EventType.SDL_EVENT_FINGER_DOWN:
                Touch(happened.tfinger, TouchPhase.Began);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_MOTION:
                Touch(happened.tfinger, TouchPhase.Moved);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_UP:
                Touch(happened.tfinger, TouchPhase.Ended);
                break;
            case SDL_EventType.SDL_EVENT_FINGER_CANCELED:
                Touch(happened.tfinger, TouchPhase.Cancelled);
                break;
            default:
                _gamepads.Handle(happened);
                break;
        }
    }

    /// <summary>Pixels for each of the units in which the system gives mouse positions.</summary>
    float Density => SDL_GetWindowPixelDensity(window.Handle);

    Vector2 Pixel(float x, float y) => MouseCursor.IsLocked ? Mouse.Position : new(x * Density, Screen.Size.Y - y * Density);

    static void Touch(SDL_TouchFingerEvent finger, TouchPhase phase) =>
        Devices.Post(new TouchEvent((long)finger.fingerID, phase, new(finger.x * Screen.Size.X, (1 - finger.y) * Screen.Size.Y)));

    static MouseButton? ButtonOf(SDLButton button) => button switch
    {
        SDLButton.SDL_BUTTON_LEFT => MouseButton.Left,
        SDLButton.SDL_BUTTON_RIGHT => MouseButton.Right,
        SDLButton.SDL_BUTTON_MIDDLE => MouseButton.Middle,
        SDLButton.SDL_BUTTON_X1 => MouseButton.Back,
        SDLButton.SDL_BUTTON_X2 => MouseButton.Forward,
        _ => null,
    };

    static string Text(byte* text) => Marshal.PtrToStringUTF8((nint)text) ?? "";
}

using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Opens the system's text input while the game wants text, with the input method's list beside the cursor.</summary>
sealed unsafe class TextInput(GameWindow window)
{
    Rect? _area;

    public void Follow()
    {
        if (TextEntry.Area == _area) return;
        if (TextEntry.Area is not { } area) SDL_StopTextInput(window.Handle);
        else
        {
            var density = SDL_GetWindowPixelDensity(window.Handle);
            var place = new SDL_Rect
            {
                x = (int)(area.X / density),
                y = (int)((Screen.Size.Y - area.Max.Y) / density),
                w = (int)(area.Width / density),
                h = (int)(area.Height / density),
            };
            SDL_SetTextInputArea(window.Handle, &place, 0);
            if (_area is null) SDL_StartTextInput(window.Handle);
        }
        _area = TextEntry.Area;
    }
}

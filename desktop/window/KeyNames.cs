using SDL;
using static SDL.SDL3;

namespace WrackleDesktop;

/// <summary>Keys are known by their place and named by what the player's layout prints on them.</summary>
static class KeyNames
{
    /// <summary>Both count the places as the USB keyboard page does.</summary>
    public static Key FromScancode(SDL_Scancode code) => code switch
    {
        SDL_Scancode.SDL_SCANCODE_NONUSHASH => Key.Backslash,
        <= SDL_Scancode.SDL_SCANCODE_RGUI => (Key)code,
        _ => Key.None,
    };

    public static string Of(Key key)
    {
        var name = SDL_GetKeyName(SDL_GetKeyFromScancode((SDL_Scancode)key, SDL_Keymod.SDL_KMOD_NONE, false));
        return string.IsNullOrEmpty(name) ? key.ToString() : name;
    }
}

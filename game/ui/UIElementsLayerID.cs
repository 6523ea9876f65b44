/*
 * Each layer has a bit of its own, so one mask can name several: HUD | HUD_Sticky is 65.
 */
namespace WrackleGame;

[Flags]
public enum UIElementsLayerID
{
    HUD = 1,
    Panels_Background = 2,
    Dialogue = 4,
    BottomBar_Game = 8,
    BottomBar_WorldMap = 16,
    Panels_Foreground = 32,
    HUD_Sticky = 64,
    CharacterPortrait = 128,
    Panels_Sticky = 256,
}

/*
 * Names the UI's states; UIManager treats Paused, Typing and GameTimePaused as pauses over the
 * others.
 */
namespace WrackleGame;

public enum UIState
{
    Normal = 0,
    Paused = 1,
    Selecting = 2,
    SalvagingStart = 3,
    SalvagingSelecting = 4,
    Building = 5,
    Typing = 6,
    Map = 8,
    Architect = 9,
    GameTimePaused = 255,
}

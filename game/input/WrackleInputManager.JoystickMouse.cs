using System.Collections;

namespace WrackleGame;

// Lets a gamepad's stick point at the UI.
public sealed partial class WrackleInputManager
{
    [Authored] JoystickMouseInputSource.Mode _joystickMouseMode = JoystickMouseInputSource.Mode.Cumulative;
    /// <summary>Pixels a second with the stick pushed all the way.</summary>
    [Authored] float _joystickMouseCumulativeMultiplier = 1920;

    JoystickMouseInputSource? _joystickMouseInputSource;

    public IEnumerator AddJoystickMouseInputSource()
    {
        while (!Module.Exists() || !EventSystem.Current.Exists()) yield return null;
        Module.MouseSource = _joystickMouseInputSource ??= new(_joystickMouseMode, _joystickMouseCumulativeMultiplier);
        SetActiveInput(InputFlags.Joystick);
        // A stick is too coarse to build freely.
        if (Settings.Instance?.GameplayPlayerData is { } options) (options.SnapBuilding, options.ShowBuildingGrid) = (true, true);
    }

    public void RemoveJoystickMouseInputSource()
    {
        if (Module is not { MouseSource: not null } module) return;
        module.MouseSource = null;
        EventSystem.Current?.Select(null);
        SetActiveInput(InputFlags.MouseAndKeyboard);
    }
}

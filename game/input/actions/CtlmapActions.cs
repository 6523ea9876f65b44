/*
 * Reads the first player directly, so the waits and active flags of a CtlmapAction don't hold
 * these answers back.
 */
using static WrackleGame.CtlmapConsts.Action;

namespace WrackleGame;

/// <summary>Pairs of actions that make an axis.</summary>
public static class CtlmapActions
{
    public static Vector2 ReturnWorldCameraMovementInput() =>
        new(Axis(Camera_Left, Camera_Right), Axis(Camera_Backward, Camera_Forward));

    public static Vector2 ReturnMapCameraMovementInput() =>
        new(Axis(Map_Camera_Left, Map_Camera_Right), Axis(Map_Camera_Backward, Map_Camera_Forward));

    public static Vector2 ReturnTownheartMovementInput() =>
        new(Axis(Townheart__Rotate_Left, Townheart_Rotate_Right), Axis(Townheart_Backward, Townheart__Forward));

    /// <summary>
    /// Left is the positive side here, unlike in the movement axes.
    /// </summary>
    public static float ReturnCameraRotation() => WrackleInputManager.ApplyDeadzone(Axis(Rotate_Right, Rotate_Left), 0.3f);

    public static float ReturnCameraZoom() => WrackleInputManager.ApplyDeadzone(InputPlayer.First.AxisRaw(Zoom), 0.5f);

    public static bool ReturnToggleMapInput() => InputPlayer.First.WentDown(Map_Input_Toggle);

    /// <summary>
    /// Asks for the two buttons and not for their difference, so it is true even when both are held
    /// and the movement cancels out to 0.
    /// </summary>
    public static bool ReturnHasTownheartInput() =>
        InputPlayer.First.IsHeld(Townheart__Forward) || InputPlayer.First.IsHeld(Townheart_Backward);

    /// <summary>The building cursors go on placing while it is held.</summary>
    public static bool IsContinuousBuilding() => InputPlayer.First.IsHeld(Continuous_Building);

    /// <summary>
    /// Readings of 1 and 0 for positive and negative give 1, 0 and 1 give -1, and 1 and 1 give 0.
    /// </summary>
    static float Axis(int negative, int positive) => InputPlayer.First.AxisRaw(positive) - InputPlayer.First.AxisRaw(negative);
}

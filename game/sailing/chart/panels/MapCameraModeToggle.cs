namespace WrackleGame;

/// <summary>While it is on, the keys and the stick that move the view steer the town.</summary>
public sealed class MapCameraModeToggle : UIInteractableToggle
{
    protected override void OnEnabled() => Toggle(WrackleInputManager.MapCameraToTownheartMovementInput, sendEvent: false);

    // Under a window its gamepad's button does nothing, or the stick would steer unasked afterwards.
    protected override void OnFrame()
    {
        if (!UIManager.HasFlagsSet(PanelContainerFlags.BlockCameraInput)) base.OnFrame();
    }

    public override void Toggle(bool toggled, bool sendEvent)
    {
        base.Toggle(toggled, sendEvent);
        WrackleInputManager.ToggleCameraTownheartMovementInputToggle(toggled);
    }
}

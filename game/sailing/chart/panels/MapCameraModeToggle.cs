namespace WrackleGame;

/// <summary>
/// While it is on, the keys and the stick that move the view steer the town. Fingers have buttons of their own for that.
/// </summary>
public sealed class MapCameraModeToggle : UIInteractableToggle
{
    protected override void OnCreated()
    {
        base.OnCreated();
        GameEventDispatcher.AddListener(GameEventType.ActiveInputUpdated, ShowUnlessTouched);
    }

    protected override void OnEnabled()
    {
        Toggle(WrackleInputManager.MapCameraToTownheartMovementInput, sendEvent: false);
        ShowUnlessTouched(null);
    }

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

    void ShowUnlessTouched(GameEvent? gameEvent) => SceneObject.SetActive(!WrackleInputManager.IsTouch);
}

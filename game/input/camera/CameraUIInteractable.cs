namespace WrackleGame;

/// <summary>A button that sends the camera home.</summary>
public sealed class CameraUIInteractable : UIInteractable
{
    [Authored] CameraController.CameraActions _cameraAction = CameraController.CameraActions.CenterOnTownheart;

    public override void Interact()
    {
        base.Interact();
        if (CameraController.Instance is not { } camera) return;
        switch (_cameraAction)
        {
            case CameraController.CameraActions.CenterOnTownheart:
                if (!WorldMapManager.CenterOnTownheart()) camera.CenterOnTownheart(usePreset: false);
                break;
            case CameraController.CameraActions.ResetCamera:
                camera.LoadPreset(overridePosition: false);
                break;
            default:
                throw new NotImplementedException($"Camera action {_cameraAction} is not implemented.");
        }
    }
}

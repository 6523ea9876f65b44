/*
 * Either resets the view or centres on the townheart, where the camera moves only if the world map
 * returns false.
 */
namespace WrackleGame;

/// <summary>A button that sends the camera home.</summary>
public sealed class CameraUIInteractable : UIInteractable
{
    public enum CameraActions { CenterOnTownheart, ResetCamera }

    [Authored] CameraActions _cameraAction;

    public override void Interact()
    {
        base.Interact();
        if (CameraController.Instance is not { } camera) return;
        // The rig stays where it stands; heading, tilt and zoom return.
        if (_cameraAction == CameraActions.ResetCamera) camera.LoadPreset(overridePosition: false);
        else if (!WorldMapManager.CenterOnTownheart()) camera.CenterOnTownheart(usePreset: false);
    }
}

namespace WrackleGame;

/// <summary>Keeps the sounds of the sea on the water below the camera, so that they fade as the camera rises.</summary>
public sealed class AmbientAudioLocationManager : Component
{
    [Authored] float _soundHeight;

    protected override void OnFrame()
    {
        if (UIManager.State != UIState.Map) Transform.Position = CameraController.MainCameraPosition.SetY(_soundHeight);
    }
}

namespace WrackleGame;

[Serializable]
public sealed class CameraPersistentData
{
    public Vector3 Position;
    public Quaternion Rotation;
    public float ZoomLevel;

    public CameraPersistentData(CameraController camera)
    {
        Position = camera.Transform.Position;
        Rotation = camera.Transform.Rotation;
        ZoomLevel = camera.CurrentZoomLevel;
    }

    public void Restore(CameraController camera)
    {
        camera.Transform.Position = Position;
        camera.Transform.Rotation = Rotation;
        camera.SetZoom(ZoomLevel, overwriteDesiredZoom: true);
    }
}

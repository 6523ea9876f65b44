/*
 * Takes the rig's place, heading and zoom from the camera for a save, and puts them back through
 * Restore.
 */
namespace WrackleGame;

[Serializable]
public sealed class CameraPersistentData
{
    const float FarthestPosition = 1e7f;

    public Vector3 Position;
    public Quaternion Rotation;
    public float ZoomLevel;

    public CameraPersistentData(CameraController camera)
    {
        // Once the town view is left, the origin is saved instead of the rig's place.
        Position = WorldMapManager.WorldMap is { HasLeftTownView: true } ? default : camera.Transform.Position;
        Rotation = camera.Transform.Rotation;
        ZoomLevel = camera.CurrentZoomLevel;
    }

    // Written so that a value that is not a number fails too.
    bool IsPossible => Position.Length() < FarthestPosition && Rotation.Length() is > 0.5f and < 2 && float.IsFinite(ZoomLevel);

    public void Restore(CameraController camera)
    {
        // Checked before anything is written, so a save that fails leaves the camera as it was.
        if (!IsPossible) throw new PersistenceException("The save's camera is nowhere");
        camera.Transform.Position = Position;
        camera.Transform.Rotation = Rotation;
        camera.SetZoom(ZoomLevel, overwriteDesiredZoom: true);
    }
}

namespace WrackleGame;

/// <summary>A view of the town that the camera can return to.</summary>
public sealed class CameraPresetProperties : Asset
{
    [Authored] Vector3 _position;
    [Authored] float _zoomLevel = 0.5f;
    [Authored] Vector3 _rotation;
    [Authored] Vector3 _swivelRotation;
    [Authored] float _fOV = 60;

    public CameraPresetProperties() { }

    public CameraPresetProperties(Vector3 position, Vector3 rotation, float fieldOfView) =>
        (_position, _rotation, _fOV) = (position, rotation, fieldOfView);

    public Vector3 Position => _position;
    public float ZoomLevel => _zoomLevel;

    /// <summary>The heading, as angles in degrees.</summary>
    public Vector3 Rotation => _rotation;

    /// <summary>The tilt, as angles in degrees.</summary>
    public Vector3 SwivelRotation => _swivelRotation;

    /// <summary>For recordings only.</summary>
    public float FOV => _fOV;
}

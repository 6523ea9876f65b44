/*
 * Once Initialize has run, writes the chosen world rotation again and again, either in the physics
 * step or in the late frame, never in both.
 */
namespace WrackleGame;

/// <summary>Holds its object's rotation in the world while the parent turns.</summary>
public sealed class RotationHelper : Component
{
    public enum Rotation { None = 0, Initial = 1, Preset = 2 }

    [Authored] bool _initializeOnStart;
    [Authored] bool _onlyFixedUpdate;
    [Authored] Rotation _rotationPreset;
    [Authored] Vector3 _rotation;

    bool _initialized;
    Quaternion _initialRotation = Quaternion.Identity;

    protected override void OnStarted()
    {
        if (_initializeOnStart) Initialize();
    }

    protected override void OnPhysicsStep()
    {
        if (_initialized && _onlyFixedUpdate) SetRotation();
    }

    protected override void OnLateFrame()
    {
        if (_initialized && !_onlyFixedUpdate) SetRotation();
    }

    /// <summary>
    /// Records the world rotation at the moment of the call, and a later call replaces it; until
    /// the first one neither hook turns the object.
    /// </summary>
    public void Initialize() => (_initialRotation, _initialized) = (Transform.Rotation, true);

    public void SetRotation()
    {
        if (_rotationPreset == Rotation.None) return;
        Transform.Rotation = _rotationPreset == Rotation.Initial ? _initialRotation : Angles.FromEuler(_rotation);
    }
}

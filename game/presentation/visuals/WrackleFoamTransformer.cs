namespace WrackleGame;

/// <summary>
/// Keeps a patch of foam flat on the water, however the thing that it hangs below bobs and leans. It stays that thing's child,
/// and so it is hidden and destroyed with it.
/// </summary>
public sealed class WrackleFoamTransformer : Component
{
    [Authored] bool _maintainOriginalLocalParentRotation;
    [Authored] bool _maintainOriginalLocalParentOffset;
    [Authored] float _heightOffset = 0.05f;

    /// <summary>Its pitch and its roll, in degrees.</summary>
    [Authored] Vector2 _rotationOffsets;

    Vector3 _offset;
    Quaternion _turn = Quaternion.Identity;

    protected override void OnStarted()
    {
        if (_maintainOriginalLocalParentOffset) _offset = Transform.LocalPosition;
        if (_maintainOriginalLocalParentRotation) _turn = Transform.LocalRotation;
    }

    protected override void OnLateFrame()
    {
        if (Transform.Parent.OrNull() is not { } owner) return;
        var heading = (owner.Rotation * _turn).Euler().Y;
        Transform.Rotation = Angles.FromEuler(_rotationOffsets.X, heading, _rotationOffsets.Y);
        var place = owner.Position + owner.DirectionToWorld(_offset);
        Transform.Position = place.SetY(Waves.ShownHeightAt(place.X, place.Z) + _heightOffset);
    }
}

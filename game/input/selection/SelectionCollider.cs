/*
 * Copies another object's collider onto this one as a trigger, and enlarges it along those axes
 * where it is small.
 */
namespace WrackleGame;

/// <summary>Gives something small a larger target for the pointer.</summary>
public sealed class SelectionCollider : Component
{
    [Authored] float _sizeThreshold = 1.25f;
    [Authored] float _scaleFactor = 2;

    public void Initialize(SceneObject referenceGameobject)
    {
        var collider = WrackleGame.CopyCollider(referenceGameobject, SceneObject, disableInputCollider: true);
        if (!collider.Exists()) return;
        collider.IsTrigger = true;
        // The size is measured unturned, so that it fits the local axes that LocalScale works on.
        var turn = Transform.Rotation;
        Transform.Rotation = Quaternion.Identity;
        var size = collider.Bounds.Size;
        Transform.Rotation = turn;
        Transform.LocalScale = new(Factor(size.X), Factor(size.Y), Factor(size.Z));
        SceneObject.Tag = referenceGameobject.Tag;
        if (!TryGet<SelectionLink>(out _))
            Log.Error($"No selectionLink component has been set on the SelectionCollider child of {referenceGameobject.Name}.",
                this);
    }

    /// <summary>
    /// With the default values a size of 1 × 3 × 0.5 gives a scale of (2, 1, 2), while exactly 1.25
    /// stays at 1.
    /// </summary>
    float Factor(float size) => size < _sizeThreshold ? _scaleFactor : 1;
}

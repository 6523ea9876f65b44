/*
 * Reads and changes the scene hierarchy through transforms. Paths climb by Parent until it is
 * null, while a layer descends through Children, both by recursion. Poses are written in local
 * values, so they count from the parent, and rectangles pass from one element to another by way of
 * world space.
 */
namespace WrackleGame;

public static class TransformExtensions
{
    /// <summary>The names from the root down, as in "House/Room/Lamp".</summary>
    public static string HierarchyPathToString(this Transform transform) => transform.JoinNames("/");

    /// <summary>The names from the object up, as in "Lamp &lt; Room &lt; House".</summary>
    public static string RetrieveHierarchyString(this Transform transform) =>
        transform.Parent is { } parent ? $"{transform} < {parent.RetrieveHierarchyString()}" : transform.ToString();

    /// <summary>
    /// The parent's part is built first, so the root leads: for Lamp, "House/Room" comes back and
    /// "/Lamp" is added.
    /// </summary>
    internal static string JoinNames(this Transform transform, string separator) =>
        transform.Parent is { } parent ? parent.JoinNames(separator) + separator + transform : transform.ToString();

    public static void Reset(this Transform transform)
    {
        transform.SetLocalPose(Vector3.Zero, Quaternion.Identity);
        transform.LocalScale = Vector3.One;
    }

    public static void SetParentAndReset(this Transform transform, Transform? parent)
    {
        transform.SetParent(parent, keepWorld: false);
        // Overwrites whatever local pose the change of parent left, so the object lands on the
        // parent's origin, unturned, at local scale 1.
        transform.Reset();
    }

    /// <summary>
    /// Under parents that are placed differently, equal local values still leave the two apart in
    /// the world.
    /// </summary>
    public static void CopyLocalPositionRotationAndScale(this Transform transform, Transform transformToCopy)
    {
        transform.SetLocalPose(transformToCopy.LocalPosition, transformToCopy.LocalRotation);
        transform.LocalScale = transformToCopy.LocalScale;
    }

    /// <summary>Looks among the direct children only.</summary>
    public static Transform GetOrInstantiateChildWithName(this Transform transform, string name) =>
        transform.FindChild(name) is { } child ? child : new SceneObject(name, transform).Transform;

    /// <summary>Another element's rectangle as seen from this one.</summary>
    public static Rect InverseTransformRect(this RectTransform space, RectTransform other)
    {
        return Rect.Between(Convert(other.Rect.Min), Convert(other.Rect.Max));

        Vector2 Convert(Vector2 corner)
        {
            // World space is the common ground, as neither element need be the other's parent; the
            // depth is dropped afterwards.
            var local = space.ToLocal(other.ToWorld(new(corner, 0)));
            return new(local.X, local.Y);
        }
    }

    public static void SetLayerRecursively(this SceneObject root, int layer)
    {
        root.Layer = layer;
        // Layers that children had of their own are overwritten, at every depth.
        foreach (var child in root.Transform.Children) child.SceneObject.SetLayerRecursively(layer);
    }
}

/*
 * Shortcuts for finding, adding and switching components: the searches wrap a lookup that may give
 * null into a bool with an out value, and the Component versions pass on to those of their
 * SceneObject.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

public static class ComponentExtensions
{
    /// <summary>
    /// Adds one only when the lookup fails, so repeated calls don't pile up components.
    /// </summary>
    public static T GetOrAddComponent<T>(this Component component) where T : Component, new() =>
        component.TryGet<T>(out var found) ? found : component.Add<T>();

    public static bool TryGetComponentInChildren<T>(this SceneObject root, [NotNullWhen(true)] out T? found) where T : class =>
        (found = root.GetInChildren<T>()) is { };

    public static bool TryGetComponentInChildren<T>(this Component component, [NotNullWhen(true)] out T? found) where T : class =>
        component.SceneObject.TryGetComponentInChildren(out found);

    public static bool TryGetComponentInParent<T>(this SceneObject start, [NotNullWhen(true)] out T? found) where T : class =>
        (found = start.GetInParents<T>()) is { };

    public static bool TryGetComponentInParent<T>(this Component component, [NotNullWhen(true)] out T? found) where T : class =>
        component.SceneObject.TryGetComponentInParent(out found);

    /// <summary>The nearest one closer than the range; of equally near ones the first.</summary>
    public static bool TryReturnClosest<T>(
        this IReadOnlyList<T> components, [NotNullWhen(true)] out T? closest, Vector3 position, float range)
        where T : Component
    {
        closest = null;
        // Squared distances are compared, which spares the roots. The limit shrinks with each
        // find: with range 5, one at distance 5 is skipped (25 >= 25), one at 3 is taken, and then
        // only those below 9 can replace it.
        var nearest = range * range;
        for (var i = 0; i < components.Count; i++)
        {
            // Entries that no longer exist are passed over before their Transform is read.
            if (!components[i].Exists()) continue;
            var distance = Vector3.DistanceSquared(position, components[i].Transform.Position);
            if (distance >= nearest) continue;
            nearest = distance;
            closest = components[i];
        }
        return closest.Exists();
    }

    public static string HierarchyPathToString(this Component component) => component.Transform.HierarchyPathToString();

    public static void SetActive<T>(this IReadOnlyList<T>? components, bool value) where T : Component
    {
        // For a null list the comparison with Count is false, so nothing happens.
        for (var i = 0; i < components?.Count; i++) components[i].SceneObject.SetActive(value);
    }
}

using System.Numerics;

namespace Keel;

public static class Copying
{
    /// <summary>
    /// Copies a template or a live object into play, as the last child of the parent. Its creation hooks run inside this call,
    /// its start hooks after the code that made it.
    /// </summary>
    public static SceneObject Instantiate(this SceneObject original, Transform? parent = null)
    {
        var copy = TreeCopier.Copy(original);
        Enter(copy, parent);
        return copy;
    }

    public static SceneObject Instantiate(this SceneObject original, Vector3 position, Quaternion rotation,
        Transform? parent = null)
    {
        var copy = TreeCopier.Copy(original);
        copy.Transform.SetLocalPose(
            parent is not null ? parent.ToLocal(position) : position,
            parent is not null ? Quaternion.Conjugate(parent.Rotation) * rotation : rotation);
        Enter(copy, parent);
        return copy;
    }

    /// <summary>The copy's component of the same class and place as the original one.</summary>
    public static T Instantiate<T>(this T original, Transform? parent = null) where T : Component =>
        TwinOf(original, original.SceneObject.Instantiate(parent));

    public static T Instantiate<T>(this T original, Vector3 position, Quaternion rotation, Transform? parent = null)
        where T : Component =>
        TwinOf(original, original.SceneObject.Instantiate(position, rotation, parent));

    /// <summary>Gives another object a component of the same class with the same authored values.</summary>
    public static T CopyTo<T>(this T original, SceneObject target) where T : Component
    {
        var copy = target.Attach(original.Class);
        original.Class.CopyFields(original, copy);
        if (target.IsInPlay && !target.Destroyed) Lifecycle.Enter(copy);
        return (T)copy;
    }

    /// <summary>Of a plain object: a new one with deep copies of its authored fields, and all others at their defaults.</summary>
    public static T CopyAuthored<T>(T original) where T : class => (T)ObjectCopier.Copy(original);

    static T TwinOf<T>(T original, SceneObject copy) where T : Component
    {
        var before = 0;
        foreach (var component in original.SceneObject.Components)
        {
            if (ReferenceEquals(component, original)) break;
            if (component is T && !component.Destroyed) before++;
        }
        foreach (var component in copy.Components)
            if (component is T twin && before-- == 0) return twin;
        throw new InvalidOperationException($"The copy of '{original.Name}' lost its {typeof(T).Name} while it was created");
    }

    static void Enter(SceneObject copy, Transform? parent)
    {
        if (parent is null)
        {
            Lifecycle.EnterPlay(copy, Scenes.Current);
            return;
        }
        parent.AttachNew(copy.Transform);
        if (parent.SceneObject.Scene is { } scene) Lifecycle.EnterPlay(copy, scene);
    }
}

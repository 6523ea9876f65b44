namespace Keel;

/// <summary>
/// Copies object trees: authored fields deep, references inside the tree re-pointed to the copy, assets and references to the
/// outside shared, run-time fields as the constructor leaves them.
/// </summary>
static class TreeCopier
{
    public static SceneObject Copy(SceneObject source)
    {
        var copy = MakeTree(source);
        try { FillTree(source); }
        finally { ForgetTwins(source); }
        return copy;
    }

    /// <summary>Several trees that refer to each other.</summary>
    public static SceneObject[] Copy(IReadOnlyList<SceneObject> sources)
    {
        var copies = new SceneObject[sources.Count];
        for (var i = 0; i < copies.Length; i++) copies[i] = MakeTree(sources[i]);
        try { foreach (var source in sources) FillTree(source); }
        finally { foreach (var source in sources) ForgetTwins(source); }
        return copies;
    }

    // First every object, so that references find their new end, then the fields.
    static SceneObject MakeTree(SceneObject source)
    {
        var copy = SceneObject.Inert(source.Name, source.Transform.CopyValues());
        source.CopyInProgress = copy;
        copy.Tag = source.Tag;
        copy.Layer = source.Layer;
        if (!source.ActiveSelf) copy.SetActive(false);
        var components = source.Components;
        if (components.Length > 0) copy.Reserve(components.Length);
        foreach (var component in components)
        {
            if (component.Destroyed) continue;
            var twin = copy.Attach(component.Class);
            if (!component.IsEnabledInCopies) twin.Enabled = false;
            component.CopyInProgress = twin;
        }
        var children = source.Transform.Children;
        if (children.Length == 0) return copy;
        copy.Transform.ReserveChildren(children.Length);
        foreach (var child in children)
            if (!child.SceneObject.Destroyed) copy.Transform.AttachNew(MakeTree(child.SceneObject).Transform);
        return copy;
    }

    static void FillTree(SceneObject source)
    {
        foreach (var component in source.Components)
        {
            if (component.CopyInProgress is { } twin) component.Class.CopyFields(component, twin);
        }
        foreach (var child in source.Transform.Children) FillTree(child.SceneObject);
    }

    static void ForgetTwins(SceneObject source)
    {
        source.CopyInProgress = null;
        foreach (var component in source.Components) component.CopyInProgress = null;
        foreach (var child in source.Transform.Children) ForgetTwins(child.SceneObject);
    }
}

using System.Diagnostics.CodeAnalysis;

namespace Keel;

/// <summary>A named thing in a scene or template: a transform, components and children.</summary>
public sealed class SceneObject : Living
{
    Component[] _components = [];
    int _componentCount;
    int _layer;
    bool _activeSelf = true;

    internal bool HasRoutines;

    /// <summary>An object in the running scene, active at once.</summary>
    public SceneObject(string name, Transform? parent = null, Transform? transform = null)
        : this(name, transform ?? parent?.NewChild())
    {
        if (parent is not null) Transform.SetParent(parent, keepWorld: false);
        if (parent is null || parent.SceneObject.IsInPlay) Lifecycle.EnterPlay(this, parent?.SceneObject.Scene ?? Scenes.Current);
    }

    SceneObject(string name, Transform? transform)
    {
        Name = name;
        Transform = transform ?? new Transform();
        Transform.SceneObject = this;
    }

    /// <summary>An object of a template: its fields can be read, its hooks never run.</summary>
    public static SceneObject Inert(string name, Transform? transform = null) => new(name, transform);

    public string Name { get; set; }

    public string Tag { get; set; } = "";

    /// <summary>0 to 31; cameras and rays choose by it.</summary>
    public int Layer
    {
        get => _layer;
        set => _layer = value is >= 0 and < 32
            ? value
            : throw new ArgumentOutOfRangeException(nameof(value), value, "Layers are 0 to 31");
    }

    public Transform Transform { get; }

    /// <summary>None for templates.</summary>
    public Scene? Scene { get; internal set; }

    public bool IsInPlay => Scene is not null;

    public bool ActiveSelf => _activeSelf;

    public bool ActiveInHierarchy { get; internal set; }

    public ReadOnlySpan<Component> Components => _components.AsSpan(0, _componentCount);

    public void SetActive(bool active)
    {
        if (_activeSelf == active) return;
        _activeSelf = active;
        if (!IsInPlay || Destroyed) return;
        if (active) Lifecycle.ActivateIfParentIs(this);
        else Lifecycle.Deactivate(this);
    }

    /// <summary>Moves a root object out of its scene, so that loading another leaves it alone.</summary>
    public void KeepAcrossScenes()
    {
        if (Transform.Parent is not null) Transform.SetParent(null);
        Lifecycle.MoveToScene(this, Scenes.Kept);
    }

    public T Add<T>() where T : Component, new() => (T)Add(ComponentClass<T>.Value);

    public Component Add(Type type) => Add(ComponentClass.Of(type));

    Component Add(ComponentClass kind)
    {
        var component = Attach(kind);
        if (IsInPlay && !Destroyed) Lifecycle.Enter(component);
        return component;
    }

    internal Component Attach(ComponentClass kind)
    {
        var component = kind.Make();
        component.Class = kind;
        component.SceneObject = this;
        component.Destroyed = Destroyed;
        if (_componentCount == _components.Length) Array.Resize(ref _components, Math.Max(2, _componentCount * 2));
        _components[_componentCount++] = component;
        return component;
    }

    internal void Reserve(int components) => _components = new Component[components];

    internal void Detach(Component component)
    {
        var index = Array.IndexOf(_components, component, 0, _componentCount);
        if (index < 0) return;
        // A new array: somebody may be walking the old one.
        _components = [.. _components.AsSpan(0, index), .. _components.AsSpan(index + 1, _componentCount - index - 1)];
        _componentCount--;
    }

    /// <summary>The first living component of the class or interface on this object.</summary>
    [OnlyAlive]
    public T? Get<T>() where T : class
    {
        foreach (var component in Components)
            if (component is T found && !component.Destroyed) return found;
        return null;
    }

    public bool TryGet<T>([NotNullWhen(true)] out T? found) where T : class => (found = Get<T>()) is not null;

    /// <summary>Depth first in sibling order, this object included.</summary>
    [OnlyAlive]
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!IsSearched(includeInactive)) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in Transform.Children)
            if (child.SceneObject.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        GetAllInChildren(found, includeInactive);
        return found;
    }

    public void GetAllInChildren<T>(List<T> found, bool includeInactive = false) where T : class
    {
        if (!IsSearched(includeInactive)) return;
        foreach (var component in Components)
            if (component is T match && !component.Destroyed) found.Add(match);
        foreach (var child in Transform.Children) child.SceneObject.GetAllInChildren(found, includeInactive);
    }

    /// <summary>The nearest one upwards, this object included.</summary>
    [OnlyAlive]
    public T? GetInParents<T>(bool includeInactive = true) where T : class
    {
        for (var at = Transform; at is not null; at = at.Parent)
            if (at.SceneObject.IsSearched(includeInactive) && at.SceneObject.Get<T>() is { } found) return found;
        return null;
    }

    // In a template nothing is active in the hierarchy: there the own flag decides.
    bool IsSearched(bool includeInactive) => !Destroyed && (includeInactive || (IsInPlay ? IsActiveOrWaking : _activeSelf));

    // A tree wakes from the top, and a parent's OnCreated must find the children whose turn is yet to come.
    bool IsActiveOrWaking => ActiveInHierarchy || _activeSelf && Transform.Parent is { SceneObject.IsActiveOrWaking: true };

    /// <summary>A descendant by its path of names, as in "Icon/Frame".</summary>
    [OnlyAlive]
    public SceneObject? Find(string path)
    {
        var at = Transform;
        foreach (var range in path.AsSpan().Split('/'))
        {
            at = at.FindChild(path.AsSpan(range));
            if (at is null) return null;
        }
        return at.SceneObject;
    }

    /// <summary>Absent from now on, with all below; its last hooks run at the end of the frame.</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    public override string ToString() => Name;
}

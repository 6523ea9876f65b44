using System.Collections;
using System.Diagnostics.CodeAnalysis;

namespace Keel;

/// <summary>
/// The behaviour of a scene object. Override the hooks you need; a class without OnFrame costs nothing per frame.
/// Constructors stay empty: the scene object isn't there yet.
/// </summary>
public abstract class Component : Living
{
    internal ComponentClass Class = null!;
    internal int Serial;
    internal ComponentState State;
    bool _enabled = true;

    public SceneObject SceneObject { get; internal set; } = null!;

    public Transform Transform => SceneObject.Transform;

    public string Name => SceneObject.Name;

    /// <summary>The component's own flag; whether it runs depends on its object too.</summary>
    public bool Enabled
    {
        get => _enabled;
        set
        {
            if (_enabled == value) return;
            _enabled = value;
            if (Destroyed || !SceneObject.IsInPlay) return;
            if (value) Lifecycle.EnableIfActive(this);
            else Lifecycle.Disable(this);
        }
    }

    /// <summary>Whoever is disabled only for a while says so, or its copies would stay disabled.</summary>
    protected internal virtual bool IsEnabledInCopies => _enabled;

    public bool IsActiveAndEnabled => _enabled && !Destroyed && SceneObject.ActiveInHierarchy;

    /// <summary>Once, inside the call that first makes the object active, even if the component is disabled.</summary>
    protected internal virtual void OnCreated() { }

    /// <summary>Inside the call that activates or enables.</summary>
    protected internal virtual void OnEnabled() { }

    /// <summary>Once, before the first frame stage in which the component is enabled.</summary>
    protected internal virtual void OnStarted() { }

    protected internal virtual void OnPhysicsStep() { }

    protected internal virtual void OnFrame() { }

    protected internal virtual void OnLateFrame() { }

    protected internal virtual void OnDisabled() { }

    /// <summary>At the end of the frame in which it was destroyed; only if it was ever created.</summary>
    protected internal virtual void OnDestroyed() { }

    protected internal virtual void OnAppPaused(bool paused) { }

    protected internal virtual void OnAppFocusChanged(bool focused) { }

    protected internal virtual void OnAppQuit() { }

    public T Add<T>() where T : Component, new() => SceneObject.Add<T>();

    [OnlyAlive]
    public T? Get<T>() where T : class => SceneObject.Get<T>();

    public bool TryGet<T>([NotNullWhen(true)] out T? found) where T : class => SceneObject.TryGet(out found);

    [OnlyAlive]
    public T? GetInChildren<T>(bool includeInactive = false) where T : class => SceneObject.GetInChildren<T>(includeInactive);

    public List<T> GetAllInChildren<T>(bool includeInactive = false) where T : class =>
        SceneObject.GetAllInChildren<T>(includeInactive);

    [OnlyAlive]
    public T? GetInParents<T>(bool includeInactive = true) where T : class => SceneObject.GetInParents<T>(includeInactive);

    /// <summary>Runs the first step at once. It ends with its object's activity, not with the component's.</summary>
    public Routine StartRoutine(IEnumerator steps) => Routines.Start(steps, this);

    public void StopAllRoutines() => Routines.StopAllOf(this);

    /// <summary>Removes this component alone; for the whole object call SceneObject.Destroy().</summary>
    public void Destroy() => Lifecycle.Destroy(this);

    public override string ToString() => SceneObject is { } owner ? $"{owner.Name} ({GetType().Name})" : GetType().Name;
}

[Flags]
enum ComponentState : byte
{
    None = 0,
    Created = 1,
    /// <summary>OnEnabled ran and OnDisabled did not yet.</summary>
    Running = 2,
    Started = 4,
    StartQueued = 8,
    InFrameList = 16,
    InLateFrameList = 32,
    InPhysicsList = 64,
}

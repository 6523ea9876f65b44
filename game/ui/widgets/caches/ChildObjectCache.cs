using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>
/// The rows of a list. Every row that was ever made is kept and used again, so that a refresh makes only what no refresh before
/// needed: <see cref="Reset"/>, <see cref="Get(bool)"/> for each row, <see cref="Trim"/>.
/// </summary>
public abstract class ChildObjectCache<T> where T : class, IAlive
{
    [Authored] T _prefab = null!;
    [Authored] Transform _parent = null!;

    readonly List<T> _instances = [];

    /// <summary>Also those that wait for their next use, behind the live ones.</summary>
    public IReadOnlyList<T> Instances => _instances;

    /// <summary>The live ones.</summary>
    public int Count { get; private set; }

    public T this[int index] =>
        index >= 0 && index < Count ? _instances[index] : throw new ArgumentOutOfRangeException(nameof(index));

    public Transform GetParent() => _parent;

    /// <summary>All stay as they are until <see cref="Trim"/>.</summary>
    public void Reset(bool activateParent = false)
    {
        Count = 0;
        if (activateParent) _parent.SceneObject.SetActive(true);
    }

    public T Get() => Get(out _);

    public T Get(out int index)
    {
        index = Count;
        while (Count < _instances.Count)
        {
            if (_instances[Count].Exists()) return _instances[Count++];
            _instances.RemoveAt(Count);
        }
        _instances.Add(Make(_prefab, _parent));
        return _instances[Count++];
    }

    public T Get(bool active) => Get(active, out _);

    public T Get(bool active, out int index)
    {
        var instance = Get(out index);
        SetActive(instance, active);
        return instance;
    }

    /// <summary>Hides what the last refresh no longer needed.</summary>
    public void Trim()
    {
        for (var i = _instances.Count - 1; i >= Count; i--)
        {
            if (_instances[i].Exists()) SetActive(_instances[i], false);
            else _instances.RemoveAt(i);
        }
    }

    /// <summary>The last live one takes its place; false when it isn't live.</summary>
    public bool Remove(T instance)
    {
        if (!TryGetIndex(instance, out var index) || index >= Count) return false;
        Count--;
        (_instances[index], _instances[Count]) = (_instances[Count], instance);
        SetActive(instance, false);
        return true;
    }

    /// <summary>Among all, live or waiting.</summary>
    public bool TryGetAtIndex(int index, [NotNullWhen(true)] out T? instance) =>
        (instance = _instances.IsValidIndex(index) ? _instances[index].OrNull() : null).Exists();

    public bool TryGetIndex(T instance, out int index) => (index = _instances.IndexOf(instance)) >= 0;

    public bool TryFind(Predicate<T> match, [NotNullWhen(true)] out T? instance) =>
        (instance = _instances.Find(candidate => candidate.Exists() && match(candidate))).Exists();

    public void DeactivateParent()
    {
        if (_parent.Exists()) _parent.SceneObject.SetActive(false);
    }

    public abstract void SetActive(T instance, bool active);

    protected abstract T Make(T prefab, Transform parent);
}

/// <summary>Rows that are known by one of their components.</summary>
public sealed class ChildBehaviourCache<T> : ChildObjectCache<T> where T : Component
{
    public override void SetActive(T instance, bool active) => instance.SceneObject.SetActive(active);

    protected override T Make(T prefab, Transform parent) => prefab.Instantiate(parent);
}

/// <summary>Rows that are plain objects.</summary>
public sealed class ChildSceneObjectCache : ChildObjectCache<SceneObject>
{
    public override void SetActive(SceneObject instance, bool active) => instance.SetActive(active);

    protected override SceneObject Make(SceneObject prefab, Transform parent) => prefab.Instantiate(parent);
}

/*
 * Makes one inactive copy of each authored prefab and finds it again by id and type. Initialize
 * has to run before TryGetInstance can succeed, because Instance is null until then. Whoever gets
 * a copy has to activate it.
 */
using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Things of which a scene has exactly one, copied while it loads and shown when somebody needs them.</summary>
public sealed class PrefabManager : Component
{
    public enum PrefabId
    {
        MarkerRangeHighlighter = 0,
    }

    public sealed class ManagedPrefab
    {
        [Authored] internal PrefabId Id;
        [Authored] internal SceneObject Prefab = null!;
        internal SceneObject? Instance;
    }

    [Authored] ManagedPrefab[] _prefabs = [];

    public void Initialize()
    {
        foreach (var managed in _prefabs)
        {
            managed.Instance = managed.Prefab.Instantiate();
            managed.Instance.SetActive(false);
        }
    }

    public bool TryGetInstance<T>(PrefabId id, [NotNullWhen(true)] out T? instance) where T : class
    {
        // An entry with the right id but without a T is passed over, and the search goes on.
        foreach (var managed in _prefabs)
            if (managed.Id == id && managed.Instance.Exists() && managed.Instance.TryGet(out instance)) return true;
        instance = null;
        return false;
    }
}

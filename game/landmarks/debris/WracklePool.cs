using System.Diagnostics.CodeAnalysis;

namespace WrackleGame;

/// <summary>Debris comes and goes all the time, so its objects are parked and handed out again, each with its own look.</summary>
public sealed class WracklePool
{
    /// <summary>Leaving a parent takes as long as it has children, and a move of the town fetches thousands of pieces.</summary>
    const int ShelfSize = 64;

    static readonly PerScene<WracklePool> Current = new(() => new());

    readonly Dictionary<(WrackleProperties Look, int Variant, bool Interactable), Queue<WrackleBehaviour>> _parked = [];
    SceneObject? _pool, _shelf;

    public static WracklePool Instance => Current.Value;

    /// <summary>Inactive: what is parked below it is neither drawn nor updated.</summary>
    public static Transform PooledParent => Instance.ReturnPooledParent();

    /// <summary>Answers the variant that the piece shows; any index that the look lacks asks for one by lot.</summary>
    public int Aquire(
        [NotNullIfNotNull(nameof(properties))] out WrackleBehaviour? wrackle,
        WrackleProperties? properties, Vector3 position, bool interactable, int preferredIndex = -1, Transform? parent = null)
    {
        wrackle = null;
        if (properties is null)
        {
            Log.Info("Unable to aquire interactable wrackle because the properties are null.");
            return -1;
        }
        var index = properties.VisualPrefabs.IsValidIndex(preferredIndex)
            ? preferredIndex
            : properties.VisualPrefabs.GetRandomIndex();
        parent = parent.OrNull() ?? GameManager.WorldManager?.WrackleParent;
        var parked = _parked.GetOrCreate((properties, index, interactable));
        while (parked.TryDequeue(out wrackle))
        {
            if (!wrackle.Exists()) continue;
            wrackle.Activate(position, parent);
            return index;
        }
        WrackleBehaviour template = interactable ? properties.WracklePrefab : properties.WracklePrefab.NonInteractablePrefab;
        wrackle = template.Instantiate(position, Quaternion.Identity, parent);
        wrackle.Initialize(properties, index);
        return index;
    }

    public void Release(WrackleBehaviour wrackle)
    {
        if (wrackle.Pooled)
        {
            Log.Error($"'{wrackle.Name}' is being released to the WracklePool, but it is already pooled!", wrackle);
            return;
        }
        _parked.GetOrCreate((wrackle.Properties, wrackle.VisualPrefabIndex, wrackle.Interactable)).Enqueue(wrackle);
        wrackle.Deactivate();
    }

    Transform ReturnPooledParent()
    {
        if (_shelf.Exists() && _shelf.Transform.ChildCount < ShelfSize) return _shelf.Transform;
        if (!_pool.Exists())
        {
            _pool = new("Pool", GameManager.WorldManager?.WrackleParent);
            _pool.SetActive(false);
        }
        foreach (var shelf in _pool.Transform.Children)
            if (shelf.ChildCount < ShelfSize) return (_shelf = shelf.SceneObject).Transform;
        return (_shelf = new("Shelf", _pool.Transform)).Transform;
    }
}

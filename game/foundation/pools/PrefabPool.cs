namespace WrackleGame;

/// <summary>
/// Lends copies of templates and takes them back, parked and inactive, instead of making and destroying them. What is parked goes
/// with its scene.
/// </summary>
public sealed class PrefabPool(SceneObject prefab)
{
    /// <summary>On every copy that the pool made: what it is a copy of.</summary>
    public sealed class PrefabReference : Component
    {
        internal Living Prefab = null!;

        /// <summary>As it was lent: the object or one component of it.</summary>
        internal Living Instance = null!;

        internal bool IsParked;

        protected override void OnDestroyed()
        {
            // With its scene it may go; alone, somebody destroyed what he should have handed back.
            if (SceneObject.Scene is { IsLoaded: true })
                Log.Warning($"'{Name}' which was instantiate by the PrefabPool was destroyed!", SceneObject);
        }
    }

    static readonly PerScene<Dictionary<Living, Queue<PrefabReference>>> Parked = new(() => []);
    static readonly PerScene<Transform?> Root = new(() => null);

    /// <summary>A copy of this pool's own template, always active.</summary>
    public SceneObject GetInstance()
    {
        var instance = GetInstance(prefab);
        instance.SetActive(true);
        return instance;
    }

    /// <summary>Takes back only what this pool lent.</summary>
    public void ReleaseInstance(SceneObject instance)
    {
        if (instance.TryGet<PrefabReference>(out var reference) && ReferenceEquals(reference.Prefab, prefab)) Repool(instance);
    }

    /// <summary>Parks all copies below this object.</summary>
    public static void InitializeStaticPools(Transform parent) => Root.Value = parent;

    public static SceneObject GetInstance(SceneObject original) => Take(original);

    public static SceneObject GetInstance(SceneObject original, Transform parent, bool worldPositionStays = true)
    {
        var instance = GetInstance(original);
        instance.Transform.SetParent(parent, worldPositionStays);
        return instance;
    }

    public static SceneObject GetInstance(SceneObject original, Vector3 position, Quaternion rotation, Transform? parent = null)
    {
        var instance = GetInstance(original);
        if (parent.Exists()) instance.Transform.SetParent(parent);
        (instance.Transform.Position, instance.Transform.Rotation) = (position, rotation);
        return instance;
    }

    public static T GetInstance<T>(T original) where T : Component => Take(original);

    public static T GetInstance<T>(T original, Transform parent, bool worldPositionStays = true) where T : Component
    {
        var instance = GetInstance(original);
        instance.Transform.SetParent(parent, worldPositionStays);
        return instance;
    }

    /// <summary>Below a parent it takes on the parent's size.</summary>
    public static T GetInstance<T>(T original, Vector3 position, Quaternion rotation, Transform? parent = null)
        where T : Component
    {
        var instance = GetInstance(original);
        if (parent.Exists()) instance.Transform.SetParentAndReset(parent);
        (instance.Transform.Position, instance.Transform.Rotation) = (position, rotation);
        return instance;
    }

    public static void Repool(Component instance) => Repool(instance.SceneObject);

    public static void Repool(SceneObject instance)
    {
        if (!instance.TryGet<PrefabReference>(out var reference))
        {
            Log.Warning("PrefabPool.Release was called for an instance that was not instantiated by the PrefabPool", instance);
            return;
        }
        if (reference.IsParked) Log.Warning($"Trying to repool '{instance}' which is already in the PrefabPool!", instance);
        else Parked.Value.GetOrCreate(reference.Prefab).Enqueue(reference);
        reference.IsParked = true;
        if (!Root.Value.Exists()) Root.Value = new SceneObject("Prefab Pool").Transform;
        instance.Transform.SetParentAndReset(Root.Value);
        instance.SetActive(false);
    }

    static T Take<T>(T original) where T : Living
    {
        if (Parked.Value.TryGetValue(original, out var parked))
        {
            while (parked.TryDequeue(out var free))
            {
                if (!free.Exists()) continue;
                free.IsParked = false;
                free.SceneObject.SetActive(ObjectOf(original).ActiveSelf);
                return (T)free.Instance;
            }
        }
        Living instance = original is Component component ? component.Instantiate() : ObjectOf(original).Instantiate();
        var reference = ObjectOf(instance).Add<PrefabReference>();
        (reference.Prefab, reference.Instance) = (original, instance);
        return (T)instance;
    }

    static SceneObject ObjectOf(Living part) => part is Component component ? component.SceneObject : (SceneObject)part;
}

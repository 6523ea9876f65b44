namespace WrackleGame;

/// <summary>
/// A short effect, such as a splash or a puff of dust. A finished one waits in a pool until its template is needed again.
/// </summary>
public sealed class ParticleController : Component
{
    static readonly PerScene<Dictionary<ParticleController, Stack<ParticleController>>> Pools = new(() => []);

    /// <summary>By itself the first on or below this object.</summary>
    [Authored] Particles? _particleSystem;

    /// <summary>It is over when its own particles are, whatever those below it do.</summary>
    [Authored] bool _ignoreChildren;

    /// <summary>Heard each time it plays.</summary>
    [Authored] SoundEvent? _sound;

    ParticleController? _prefab;
    bool _isPoolingEnabled = true, _isPooled;
    Transform? _trackedTransform;
    Vector3 _offset;

    public bool IsPlaying => Emitter is { } emitter
        && (_ignoreChildren ? emitter.IsEmitting || emitter.Living.Length > 0 : emitter.IsPlaying);

    [OnlyAlive] Particles? Emitter => _particleSystem.OrNull() ?? (_particleSystem = GetInChildren<Particles>());

    protected override void OnFrame()
    {
        if (_isPooled) return;
        if (_trackedTransform.Exists())
            Transform.Position = _trackedTransform.Position + _trackedTransform.DirectionToWorld(_offset);
        if (_isPoolingEnabled && !IsPlaying) Pool();
    }

    public static ParticleController Spawn(ParticleController template, Vector3 position, Quaternion rotation)
    {
        var instance = GetInstance(template);
        instance.Transform.SetLocalPose(position, rotation);
        if (instance.Emitter is { PlaysAtOnce: true }) instance.Play();
        return instance;
    }

    /// <summary>It follows the object; the offset turns with that.</summary>
    public static ParticleController Spawn(ParticleController template, Transform followed, Vector3 offset)
    {
        var instance = Spawn(template, followed.Position + followed.DirectionToWorld(offset), followed.Rotation);
        (instance._trackedTransform, instance._offset) = (followed, offset);
        return instance;
    }

    public void Play()
    {
        Emitter?.Play();
        AudioManager.Play(_sound, Transform);
    }

    /// <summary>For whoever keeps it himself: it rests until he plays it.</summary>
    public void DisablePooling()
    {
        _isPoolingEnabled = false;
        foreach (var emitter in GetAllInChildren<Particles>()) emitter.PlaysAtOnce = false;
        Emitter?.Clear();
    }

    public void Pool()
    {
        if (_isPooled) return;
        if (!_prefab.Exists())
        {
            Log.Error($"Unable to pool ParticleController '{Name}' because it has now reference to its prefab", this);
            SceneObject.Destroy();
            return;
        }
        Emitter?.Clear();
        (_trackedTransform, _isPooled) = (null, true);
        PoolOf(_prefab).Push(this);
    }

    static ParticleController GetInstance(ParticleController template)
    {
        var pool = PoolOf(template);
        while (pool.TryPop(out var pooled))
        {
            if (!pooled.Exists()) continue;
            pooled._isPooled = false;
            return pooled;
        }
        var made = template.Instantiate();
        made._prefab = template;
        return made;
    }

    static Stack<ParticleController> PoolOf(ParticleController template) => Pools.Value.GetOrCreate(template);
}

using System.Collections;

namespace WrackleGame;

/// <summary>
/// Gives something on the water its body, colliders and buoyancy, switches them off while it is on dry ground, and sinks it.
/// </summary>
public sealed class PhysicsController : Component
{
    [Authored] PhysicsProperties? _properties;
    [Authored] bool _alwaysEnablePrimaryCollider = true;

    /// <summary>Drifters switch to it on some terrains.</summary>
    [Authored] Collider? _secondaryCollider;

    bool _initialized;
    Body? _rigidBody;
    Buoyancy? _buoyancy;
    Collider? _primaryCollider;

    // What was frozen before physics was switched off; none while it is on.
    (Axes Position, Axes Rotation)? _originalConstraints;

    public PhysicsProperties? Properties { get => _properties; set => _properties = value; }

    /// <summary>Whether the current carries it along.</summary>
    public bool ShouldApplyCurrent { get; set; } = true;

    [OnlyAlive]
    public Collider? PrimaryCollider
    {
        get => _primaryCollider.OrNull() ?? (_primaryCollider = Get<Collider>());
        set => _primaryCollider = value;
    }

    /// <summary>None for what only rides the waves.</summary>
    [OnlyAlive] public Body? Rigidbody => _rigidBody.OrNull();

    [OnlyAlive] public Buoyancy? Buoyancy => _buoyancy.OrNull();

    protected override void OnEnabled() => SetPartsEnabled(true);

    protected override void OnStarted() => Initialize(_properties, 0);

    protected override void OnDisabled() => SetPartsEnabled(false);

    /// <summary>Only the first call counts. A spawn height of 0 means the water's height.</summary>
    public void Initialize(PhysicsProperties? properties, float spawnHeight = 0)
    {
        if (_initialized) return;
        if ((_properties = properties ?? _properties) is not { } definition)
        {
            Log.Warning($"No physics properties set for {Name}.", this);
            return;
        }
        var onlyRidesTheWaves = definition is { Buoyant: true, BuoyancySetting: Buoyancy.QualityLevel.Low };
        InitializeRigidbody(attachedOnly: onlyRidesTheWaves);
        if (PrimaryCollider is { } collider)
        {
            collider.IsTrigger = definition.IsTrigger;
            if (_alwaysEnablePrimaryCollider) collider.Enabled = true;
        }
        if (definition.Buoyant)
        {
            _buoyancy = this.GetOrAddComponent<Buoyancy>();
            _buoyancy.Initialize(this, spawnHeight);
        }
        else
        {
            SetKinematic(kinematic: true, trigger: false);
            if (definition.AttachToWorld && GameManager.WorldManager is { } world) Transform.SetParent(world.WorldParent);
        }
        _initialized = true;
    }

    /// <summary>For debris, whose shape comes with its look.</summary>
    public void Initialize(SceneObject visual, PhysicsProperties properties, float spawnHeight = 0)
    {
        if (_initialized) return;
        if (properties.CopyVisualPrefabCollider)
            _primaryCollider = WrackleGame.CopyCollider(visual, SceneObject, disableInputCollider: true);
        else if (visual.TryGet(out _primaryCollider)) visual.Layer = SceneObject.Layer;
        Initialize(properties, spawnHeight);
    }

    /// <summary>The object's body with the definition applied; one is added unless only an attached one is asked for.</summary>
    [OnlyAlive]
    public Body? InitializeRigidbody(bool attachedOnly = false)
    {
        if (_rigidBody.Exists()) return _rigidBody;
        _rigidBody = Get<Body>() ?? (attachedOnly ? null : Add<Body>());
        if (_rigidBody.Exists() && _properties is { } properties) ApplyPhysicsPropertiesToRigidbody(_rigidBody, properties);
        return _rigidBody;
    }

    public void DestroyRigidbody()
    {
        if (Rigidbody is not { } body) return;
        // Destruction waits for the frame's end, and the body must not fall until then.
        body.Enabled = false;
        body.Destroy();
    }

    public void SetKinematic(bool kinematic, bool trigger)
    {
        if (Rigidbody is { } body) (body.IsKinematic, body.UsesGravity) = (kinematic, !kinematic);
        if (PrimaryCollider is { } primary) primary.IsTrigger = trigger;
        if (_secondaryCollider.Exists()) _secondaryCollider.IsTrigger = trigger;
    }

    /// <summary>Off, it neither floats nor collides and stays where code puts it.</summary>
    public void PhysicsActive(bool active)
    {
        if (Rigidbody is { } body)
        {
            // Switched off twice, it keeps what it stored the first time: by now everything is frozen.
            var original = _originalConstraints ?? (body.FrozenPosition, body.FrozenRotation);
            (body.FrozenPosition, body.FrozenRotation) = active ? original : (Axes.All, Axes.All);
            _originalConstraints = active ? null : original;
            if (!active) body.Velocity = body.AngularVelocity = Vector3.Zero;
        }
        if (Buoyancy is { } buoyancy) buoyancy.BuoyancyEnabled = active;
        SetKinematic(!active, !active);
    }

    public void EnableCollider(bool primaryEnabled, bool secondaryEnabled)
    {
        if (PrimaryCollider is { } primary) primary.Enabled = primaryEnabled;
        if (_secondaryCollider.Exists()) _secondaryCollider.Enabled = secondaryEnabled;
    }

    /// <summary>Lets it go under. Deep enough, the given parent is destroyed, or else its own object.</summary>
    public void Sink(SceneObject? parent = null)
    {
        var world = WorldPhysicsProperties.Current;
        var body = InitializeRigidbody()!;
        PhysicsActive(true);
        // Forces only slow a heavy body down, but easing would hold it at the surface for good.
        if (Buoyancy is { AppliesForces: false } buoyancy) buoyancy.BuoyancyEnabled = false;
        body.FrozenPosition &= ~Axes.Y;
        body.Mass *= world.MassMultiplier;
        body.Damping = world.NewDrag;
        if (PrimaryCollider is { } collider) collider.Enabled = false;
        StartRoutine(DestroyBelow(world.DestructionHeight, parent.OrNull() ?? SceneObject));
    }

    public void ApplyCurrent()
    {
        if (GameManager.PhysicsManager is not { MovingWrackleForce: not 0 } manager || Rigidbody is not { } body) return;
        var share = 1f;
        if (_properties is { SlowDownNearTownheart: true } && GameManager.Settings?.GameplaySettings is { } settings)
        {
            var distance = Transform.Position.FastMagnitudeLeveled();
            share = Numbers.Lerp(settings.SlowedDownMultiplier, 1, distance / settings.SlowdownThreshold);
        }
        body.AddForce(manager.MainForce * share);
    }

    void ApplyPhysicsPropertiesToRigidbody(Body body, PhysicsProperties properties)
    {
        (body.Mass, body.Damping, body.AngularDamping) = (properties.Mass, properties.Drag, properties.AngularDrag);
        (body.UsesGravity, body.IsKinematic) = (properties.UseGravity, properties.IsKinematic);
        (body.FrozenPosition, body.FrozenRotation) = (properties.FreezePosition, properties.FreezeRotation);
        _originalConstraints = null;
    }

    void SetPartsEnabled(bool enabled)
    {
        if (_primaryCollider.Exists()) _primaryCollider.Enabled = enabled;
        if (_buoyancy.Exists()) _buoyancy.Enabled = enabled;
    }

    IEnumerator DestroyBelow(float height, SceneObject doomed)
    {
        while (Transform.Position.Y > height) yield return null;
        doomed.Destroy();
    }
}

namespace WrackleGame;

/// <summary>
/// Keeps a thing on the waves: by forces on its body at a few sample points, or by easing it to the water's level.
/// </summary>
public sealed class Buoyancy : Component, IPointerClickHandler
{
    public enum QualityLevel
    {
        None = 0,
        /// <summary>No body: the object eases to the water level in every frame.</summary>
        Low = 1,
        /// <summary>The body collides, and eases to the water level in every physics step.</summary>
        Medium = 2,
        /// <summary>The body is carried by forces, and so it leans and rocks.</summary>
        High = 3,
    }

    const float Gravity = 9.81f;
    const float WaterDensity = 1000;

    /// <summary>For each unit of mass, at each submerged point.</summary>
    const float Damping = 0.1f;

    /// <summary>A cell that dips in less than this isn't carried.</summary>
    const float Margin = 0.2f;

    /// <summary>Without a body, whatever the frame rate is.</summary>
    const float EasingsPerSecond = 60;
    const float SpawnDepth = 10;
    const float SplashHeight = 0.25f;

    /// <summary>A poked thing without a body dips as far as its new speed would take it in this time.</summary>
    const float PokeSeconds = 0.2f;

    PhysicsController _controller = null!;
    PhysicsProperties _properties = null!;
    WaterManager.WaterHeightCalculation? _request;
    Renderer? _renderer;
    Vector3[] _voxels = [];
    float[] _voxelWaterLevels = [];
    Vector3 _archimedesForce;
    float _voxelHeight, _colliderHeight, _waterLevel;
    bool _hasWaterLevels;

    /// <summary>Off while the thing is on dry ground.</summary>
    public bool BuoyancyEnabled { get; set; } = true;

    public QualityLevel Setting { get; private set; }

    /// <summary>At the highest level, while the thing is near and in view.</summary>
    public bool AppliesForces => _request is { ApplyForces: true };

    /// <summary>Known only while forces apply.</summary>
    public bool IsInWater { get; private set; }

    public bool IsFullySubmerged { get; private set; }

    bool IsFloating => BuoyancyEnabled && _hasWaterLevels;

    protected override void OnPhysicsStep()
    {
        if (Setting < QualityLevel.Medium || !IsFloating || _controller.Rigidbody is not { } body) return;
        // Easing and gravity would fight, and the longer the step the deeper gravity wins.
        if (body.UsesGravity != AppliesForces) body.UsesGravity = AppliesForces;
        if (!AppliesForces)
        {
            EaseToWaterLevel(_properties.WaterLevelLerp);
            return;
        }
        var depth = _waterLevel - Transform.Position.Y;
        (IsInWater, IsFullySubmerged) = (depth >= -_colliderHeight / 2, depth >= _colliderHeight / 2);
        _request!.Queue();
    }

    protected override void OnFrame()
    {
        var isHeld = Clock.Delta == 0 && !(_properties.RidesShownWaves && Clock.PictureDelta > 0);
        if (Setting != QualityLevel.Low || !IsFloating || isHeld) return;
        EaseToWaterLevel(1 - MathF.Pow(1 - _properties.WaterLevelLerp.Clamp01(), Clock.UnscaledDelta * EasingsPerSecond));
    }

    protected override void OnLateFrame()
    {
        if (_request is null || !BuoyancyEnabled) return;
        // The first question may have failed.
        if (!_hasWaterLevels) _request.Queue();
        if (Setting == QualityLevel.High && _properties.AllowsBuoyancyLevelOfDetail) UpdateLevelOfDetail(_request);
        if (_properties.FloatUpright && Clock.Delta > 0) TurnUpright();
    }

    /// <summary>A spawn height of 0 means the water's height.</summary>
    public void Initialize(PhysicsController controller, float spawnHeight)
    {
        if (controller.Properties is not { } properties)
        {
            Log.Error("No physics properties assigned", this);
            return;
        }
        (_controller, _properties) = (controller, properties);
        _renderer = GetInChildren<Renderer>();
        Measure();
        _request = new(Transform, _voxels, UpdateWaterLevels) { ApplyForces = false };
        _voxelWaterLevels = new float[_voxels.Length];
        _archimedesForce = new(0, properties.Mass / properties.Density * Gravity * WaterDensity / _voxels.Length, 0);

        _waterLevel = WaterManager.Instance.ReturnWaterHeightOnPoint(Transform.Position);
        if (spawnHeight == 0) spawnHeight = _waterLevel - (properties.SpawnBeneathWaterSurface ? SpawnDepth : 0);
        Transform.Position = Transform.Position.SetY(spawnHeight);
        controller.PhysicsActive(true);
        SetQualityLevel(properties.BuoyancySetting);
        _request.Queue();
    }

    public void SetQualityLevel(QualityLevel level)
    {
        if (level == Setting || _request is null) return;
        Setting = level;
        _request.ApplyForces = level == QualityLevel.High;
        Array.Fill(_voxelWaterLevels, _waterLevel);
        if (level < QualityLevel.Medium)
        {
            _controller.DestroyRigidbody();
            return;
        }
        var body = ReturnRigidbody();
        (body.IsKinematic, body.UsesGravity) = (false, level == QualityLevel.High);
        body.Forces.AddOnce(AddForces);
    }

    /// <summary>For a thing that was just put somewhere else: it needn't jump before its first answer there.</summary>
    public void ForceWaterLevel(float level) => _waterLevel = level;

    public Body ReturnRigidbody() => _controller.InitializeRigidbody()!;

    public void OnPointerClick(PointerEvent e)
    {
        if (e.Button == MouseButton.Left) Poke();
    }

    /// <summary>Pushes it under for a moment, with a splash.</summary>
    public void Poke()
    {
        if (!GameSpeedManager.IsRunning || !IsFloating || GameSettings.Installed is not { } settings) return;
        if (settings.FXSettings.Splash.OrNull() is { } splash)
            ParticleController.Spawn(splash, Transform.Position.SetY(_waterLevel + SplashHeight), Quaternion.Identity);
        var push = -Vector3.UnitY * settings.PokeForce;
        if (_controller.Rigidbody is { } body) body.AddImpulse(push);
        else Transform.Position += push / _properties.Mass * PokeSeconds;
    }

    /// <summary>Unturned, since bounds lie along the world's axes.</summary>
    void Measure()
    {
        var rotation = Transform.Rotation;
        Transform.Rotation = Quaternion.Identity;
        var collider = _controller.PrimaryCollider ?? AddMissingCollider();
        var size = collider.Bounds.Size;
        _colliderHeight = size.Y;
        _voxelHeight = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) / _properties.Slices.Y;
        var points = Voxels.SliceIntoVoxels(collider, _properties.Slices, _properties.IsConcave && collider is ConvexCollider);
        Voxels.WeldPoints(points, _properties.VoxelsLimit);
        _voxels = [.. points.Select(Transform.ToLocal)];
        Transform.Rotation = rotation;
    }

    Collider AddMissingCollider()
    {
        Log.Warning($"[Buoyancy] Object \"{Name}\" had no collider. BoxCollider has been added.", this);
        return Add<BoxCollider>();
    }

    void UpdateWaterLevels(WaterManager.WaterHeightCalculation request)
    {
        _hasWaterLevels = true;
        _waterLevel = request.PositionWaterHeight;
        if (request.HasVoxelHeights) request.VoxelWaterHeights.CopyTo(_voxelWaterLevels, 0);
        else Array.Fill(_voxelWaterLevels, _waterLevel);
    }

    /// <summary>
    /// In every part of a physics step: held for a whole step of a fast game, these forces would throw it into the sky.
    /// </summary>
    void AddForces(float seconds)
    {
        if (!AppliesForces || !BuoyancyEnabled || !Enabled || _controller.Rigidbody is not { } body) return;
        for (var i = 0; i < _voxels.Length; i++)
        {
            var point = Transform.ToWorld(_voxels[i]);
            var depth = _voxelWaterLevels[i] - point.Y;
            if (depth + _voxelHeight / 2 <= Margin) continue;
            var submerged = (depth / _voxelHeight + 0.5f).Clamp01();
            body.AddForceAt(MathF.Sqrt(submerged) * _archimedesForce - body.VelocityAt(point) * Damping * _properties.Mass,
                point);
        }
    }

    void EaseToWaterLevel(float share)
    {
        var position = Transform.Position;
        var level = _waterLevel + (_properties.RidesShownWaves ? Waves.LiftAt(position.X, position.Z) : 0);
        Transform.Position = position.SetY(Numbers.Lerp(position.Y, level, share));
        _request!.Queue(position);
    }

    void UpdateLevelOfDetail(WaterManager.WaterHeightCalculation request)
    {
        if (!_renderer.Exists() || Camera.Main.OrNull() is not { } camera) return;
        var isNear = Transform.Position.IsInRange(camera.Transform.Position, _properties.BuoyancyLevelOfDetailCameraDistance);
        var isWatched = isNear && _renderer.IsVisible;
        if (isWatched == request.ApplyForces || _controller.Rigidbody is not { } body) return;
        request.ApplyForces = isWatched;
        body.Velocity = isWatched ? Vector3.UnitY * Gravity * Clock.Delta : body.Velocity.Leveled();
    }

    void TurnUpright()
    {
        var upright = Angles.FromTo(Transform.Up, Vector3.UnitY) * Transform.Rotation;
        Transform.Rotation = Quaternion.Slerp(Transform.Rotation, upright,
            (Clock.Delta * _properties.UprightRotationalSpeed).Clamp01());
    }
}

namespace WrackleGame;

/// <summary>
/// Owns the sea: gives <see cref="Waves"/> its four waves, turns their clock at the pace of the game speed, and answers how high
/// the water stands. What floats asks through a <see cref="WaterHeightCalculation"/>, which is answered beside the game's thread.
/// </summary>
[Order(100)]
public sealed partial class WaterManager : Component
{
    /// <summary>The colour that the sea's material lays over the water, as strongly as its alpha says.</summary>
    const string SeaTint = "_SeaTint";

    static readonly PerScene<WaterManager?> Current = new(() => null);

    /// <summary>Four of them; left out, the sea is calm.</summary>
    [Authored] WaveDefinition[] _waves = [];
    [Authored] float _waveLengthMultiplier = 1;
    [Authored] float _steepnessMultiplier = 1;
    [Authored] float _amplitudeScaleMultiplier = 1;

    /// <summary>Of the clock, not of the waves' own speeds.</summary>
    [Authored] float _speedMultiplier = 1;
    [Authored] Material? _material;

    readonly HeightWorker _worker = new();

    /// <summary>A scene without a manager gets one.</summary>
    public static WaterManager Instance => Current.Value.OrNull()
        ?? Scenes.FindFirst<WaterManager>()
        ?? new SceneObject("_WATERMANAGER").Add<WaterManager>();

    public bool IsPaused { get; private set; }

    protected override void OnCreated()
    {
        if (Current.Value.Exists())
        {
            SceneObject.Destroy();
            return;
        }
        Current.Value = this;
        Waves.ShownAhead = default;
        UpdateAndSetShaderProperties();
        SetMaterial(_material);
    }

    // After everything that floats has asked.
    protected override void OnPhysicsStep() => _worker.HandOver();

    protected override void OnFrame()
    {
        if (IsPaused) return;
        Waves.Time += GameSpeedManager.WaterDeltaTime * _speedMultiplier;
        ShowHeldWaves();
    }

    protected override void OnLateFrame() => _worker.Deliver();

    protected override void OnDestroyed()
    {
        _worker.Stop();
        if (ReferenceEquals(Current.Value, this)) ClearTint();
    }

    public static void ClearTint() => ShaderGlobals.Values.Set(SeaTint, Color.Clear);

    public static float ReturnWaterHeight(float x, float z) => Waves.HeightAt(x, z);

    public static Material? ReturnMaterial() => Current.Value.OrNull()?._material;

    public static void SetMaterial(Material? material)
    {
        if (Current.Value.OrNull() is not { } manager) return;
        manager._material = material;
        ShaderGlobals.Values.Set(SeaTint, material?.Values.GetColor(SeaTint) ?? Color.Clear);
    }

    public float ReturnWaterHeightOnPoint(float x, float z) => Waves.HeightAt(x, z);

    public float ReturnWaterHeightOnPoint(Vector3 point) => Waves.HeightAt(point.X, point.Z);

    /// <summary>Where the waves carry a point of the still sea: they also push the water together at their crests.</summary>
    public Vector3 ReturnGerstnerPosition(Vector3 position)
    {
        var moved = position + Vector3.UnitY * ReturnWaterHeightOnPoint(position);
        foreach (var wave in Waves.All)
        {
            var number = MathF.Tau / wave.Length;
            var angle = Waves.PhaseOf(wave) + wave.Speed * Waves.Time + number * Vector2.Dot(wave.Direction,
                position.Vector2TopDown());
            moved += wave.Direction.Vector3TopDown(0) * MathF.Cos(angle) * wave.Steepness / (Waves.Count * number);
        }
        return moved;
    }

    public void PauseWater() => IsPaused = !IsPaused;

    public void SetSpeed(float multiplier) => _speedMultiplier = multiplier;

    public void SetWavelength(float multiplier) => Change(ref _waveLengthMultiplier, multiplier);

    public void SetSteepness(float multiplier) => Change(ref _steepnessMultiplier, multiplier);

    public void SetAmplitude(float multiplier) => Change(ref _amplitudeScaleMultiplier, multiplier);

    /// <summary>
    /// While a talk holds time, waves roll on in the picture only. Then each runs a little faster or slower until it is seen
    /// where it is.
    /// </summary>
    void ShowHeldWaves()
    {
        var ahead = Waves.ShownAhead;
        if (Clock.PictureDelta == 0 && ahead == default) return;
        for (var i = 0; i < Waves.Count; i++)
        {
            var speed = Waves.All[i].Speed * _speedMultiplier;
            var angle = MathF.IEEERemainder(ahead[i] + speed * Clock.PictureDelta, MathF.Tau);
            var caughtUp = MathF.Min(MathF.Abs(angle), speed * GameSpeedManager.WaterDeltaTime / 2);
            ahead[i] = angle - MathF.CopySign(caughtUp, angle);
        }
        Waves.ShownAhead = ahead;
    }

    void Change(ref float multiplier, float value)
    {
        multiplier = value;
        UpdateAndSetShaderProperties();
    }

    void UpdateAndSetShaderProperties()
    {
        var waves = _waves.Length == 0 ? Waves.Calm : _waves.Select(definition => definition.Wave);
        Waves.Set([.. waves.Select(ApplyMultipliers)]);
    }

    Wave ApplyMultipliers(Wave wave) => wave with
    {
        Length = wave.Length * _waveLengthMultiplier,
        Amplitude = wave.Amplitude * _amplitudeScaleMultiplier,
        Steepness = (wave.Steepness * _steepnessMultiplier).Clamp01(),
    };
}

/// <summary>A wave as content describes it.</summary>
public sealed class WaveDefinition
{
    [Authored, Limit(0.1)] float _waveLength = 100;
    [Authored] float _steepness = 1;
    [Authored] float _amplitude = 1;
    [Authored] float _speed = 0.5f;
    [Authored] Vector2 _direction = Vector2.UnitX;

    public Wave Wave => new(_waveLength, _amplitude, _speed, _steepness, _direction);
}

namespace WrackleGame;

/// <summary>What all generators share: they turn and sound while they deliver.</summary>
public abstract class EnergyGenerator : EnergyGridExtension, IEnergyGridProducer
{
    [Authored("sound")] SoundEvent? _TonalEventReference_Production;

    public bool IsGenerating { get; private set; }
    public Signal OnStartGenerating { get; } = new();
    public Signal OnStopGenerating { get; } = new();

    /// <summary>What the generator delivers a second in fair weather, or with an ordinary drifter.</summary>
    public abstract float BaseEnergyRate { get; }
    public abstract float Production { get; }
    public abstract float EnergyFillPercentage { get; }
    public abstract int Priority { get; }

    public abstract bool ReturnCanRun();

    // What it waits for changes with the hour and the charge.
    protected override void OnLateFrame() => ShowWorkStatus(IsGenerating);

    public override void Activate()
    {
        base.Activate();
        ShowWorkStatus(IsGenerating);
    }

    public override string ReturnDescription(string text) => Describe(text, "%ENERGY_PRODUCTION%", BaseEnergyRate);

    protected void SetGenerating(bool isGenerating)
    {
        if (isGenerating == IsGenerating) return;
        IsGenerating = isGenerating;
        Buildable.ShowWork(isGenerating, _TonalEventReference_Production);
        ShowWorkStatus(IsGenerating);
        (isGenerating ? OnStartGenerating : OnStopGenerating).Raise();
    }
}

/// <summary>A generator that costs fuel or work, so the player says how low the storages must be before it starts.</summary>
public abstract class OnDemandEnergyGenerator : EnergyGenerator
{
    [Authored] int _priority;

    float _energyFillPercentage = 0.5f;

    public Signal OnEnergyFillPercentageUpdated { get; } = new();
    public override float EnergyFillPercentage => _energyFillPercentage;
    public override int Priority => _priority;

    /// <summary>Sets how low the storages must be before the generator starts, rounded to whole per cents.</summary>
    public void SetEnergyFillPercentage(float percentage)
    {
        _energyFillPercentage = MathF.Round(percentage * 100) / 100;
        OnEnergyFillPercentageUpdated.Raise();
    }
}

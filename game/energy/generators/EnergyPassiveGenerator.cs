namespace WrackleGame;

/// <summary>Runs by itself on wind, sun or a piece of a star, whether the grid needs it or not.</summary>
public sealed class EnergyPassiveGenerator : EnergyGenerator
{
    const string SpeedParameter = "Speed";

    [Authored] float _baseEnergyRate = 0.1f;
    [Authored] EnergyPassiveGeneratorRequirement[] _requirements = [];
    /// <summary>Without one the weather doesn't matter.</summary>
    [Authored] WeatherPropertyCurve? _weatherEfficiencyCurve;

    public override float BaseEnergyRate => _baseEnergyRate;
    public override float Production => IsGenerating ? _baseEnergyRate * (_weatherEfficiencyCurve?.Evaluate() ?? 1) : 0;
    public override float EnergyFillPercentage => 1;
    public override int Priority => 100;

    protected override void OnFrame()
    {
        if (!Buildable.Exists()) return;
        SetGenerating(ReturnCanRun());
        // A rotor idles in fog and races in a gale.
        Buildable.BuildableAnimator.OrNull()?.Animator.OrNull()?.SetFloat(SpeedParameter, Production / _baseEnergyRate);
    }

    // A building that the architect has lifted gets no more frames.
    public override void Deactivate()
    {
        base.Deactivate();
        SetGenerating(false);
    }

    public override bool ReturnCanRun()
    {
        foreach (var requirement in _requirements)
            if (!requirement.MeetsRequirement(this)) return false;
        return IsEnabled();
    }
}

public abstract class EnergyPassiveGeneratorRequirement : Asset
{
    public abstract bool MeetsRequirement(EnergyPassiveGenerator generator);
}

/// <summary>The generator stops at night.</summary>
public sealed class EnergyNightRequirement : EnergyPassiveGeneratorRequirement
{
    public override bool MeetsRequirement(EnergyPassiveGenerator generator) => TimeManager.ReturnIsDayTime();
}

/// <summary>The generator waits until cables join it to another building.</summary>
public sealed class EnergyCableRequirement : EnergyPassiveGeneratorRequirement
{
    public override bool MeetsRequirement(EnergyPassiveGenerator generator)
    {
        if (generator.EnergyGrid is not { } grid) return false;
        foreach (var link in grid.Links)
            if (link is EnergyGridBuildableComponent && link != generator.Connector) return true;
        return false;
    }
}

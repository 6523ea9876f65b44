namespace WrackleGame;

/// <summary>A dial and a number for the share of a grid's demand that is met.</summary>
public sealed class EnergyGridEfficiencyUI : UiElement
{
    [Authored] Label _efficiency = null!;
    /// <summary>Degrees clockwise from straight up.</summary>
    [Authored] RangedFloat _efficiencyNeedleLimits = new(-90, 90);
    [Authored] Transform _efficiencyNeedle = null!;

    public void CalculateEfficiency(EnergyGrid grid)
    {
        _efficiency.Text = $"{grid.GridEfficiency:0%}";
        _efficiencyNeedle.LocalRotation = Angles.FromEuler(0, 0, -_efficiencyNeedleLimits.Evaluate(grid.GridEfficiency));
    }
}

/*
 * Feeds gauges with the charge of the grid that the town's engine is on. On each frame
 * TownEnergyTracker takes stored energy and capacity, turns both into a range in Distance mode,
 * and passes them to SetValue, which subclasses draw as a bar, with or without text.
 * TownEnergyTrackerAnimationHandler stands apart: it reads the same grid and the engine's cooldown
 * to animate a sign and a border.
 */
namespace WrackleGame;

/// <summary>Shows the charge of the grid that feeds the town's engine, as energy or as the distance it buys.</summary>
public abstract class TownEnergyTracker : SceneBehaviour
{
    public enum Mode { Energy = 0, Distance = 1 }

    [Authored] Mode _mode;

    protected override void OnFrame()
    {
        // Without a town, an engine or a grid SetValue is not called, and the gauge keeps its last
        // picture.
        if (Community.PlayerCommunity?.Engine.OrNull() is not { EnergyGrid: { } grid } engine) return;
        var (energy, capacity) = (grid.ReturnStorageEnergy(), grid.ReturnStorageCapacity());
        if (_mode == Mode.Distance) SetValue(engine.ReturnEnergyRange(energy), engine.ReturnEnergyRange(capacity));
        else SetValue(energy, capacity);
    }

    protected abstract void SetValue(float value, float valueMax);
}

public class TownEnergyImageTracker : TownEnergyTracker
{
    [Authored] Image _image = null!;

    protected override void SetValue(float value, float valueMax) => _image.FillAmount = valueMax > 0 ? value / valueMax : 0;
}

/// <summary>The bar with its number.</summary>
public sealed class TownEnergySliderTracker : TownEnergyImageTracker
{
    [Authored] Label _energyAmountText = null!;
    [Authored] bool _showEnergyAsPercentage = true;

    (float Value, float Max) _shown;

    protected override void SetValue(float value, float valueMax)
    {
        // Leaves bar and text alone while neither number has changed, which saves building the
        // string on each frame.
        if (_shown == (value, valueMax)) return;
        _shown = (value, valueMax);
        base.SetValue(value, valueMax);
        _energyAmountText.Text = _showEnergyAsPercentage
            ? $"{(valueMax > 0 ? value / valueMax : 0):0%}"
            : $"{value:F0}/{valueMax:F0}";
    }
}

/// <summary>Makes an energy gauge's sign throb while the charge is low, and its border while the town has run dry.</summary>
public sealed class TownEnergyTrackerAnimationHandler : SceneBehaviour
{
    const float ThrobScale = 0.25f;

    [Authored] float _lowEnergyThreshold = 2000;
    [Authored] Image _border = null!;
    [Authored] Color _borderColorCooldown = Color.White;
    [Authored] float _borderColorLerpSpeed = 5;
    [Authored] Transform _sign = null!;

    Color _borderColorDefault;

    /// <summary>
    /// A missing town, engine or grid makes the left side null, and the comparison is then false,
    /// so nothing throbs. A charge exactly at the threshold counts as low.
    /// </summary>
    public bool IsLowEnergy =>
        Community.PlayerCommunity?.Engine.OrNull()?.EnergyGrid?.ReturnStorageEnergy() <= _lowEnergyThreshold;

    protected override void OnCreated()
    {
        base.OnCreated();
        // Remembered before OnFrame starts to overwrite the border's colour, as it is both the
        // resting colour and one end of the blend.
        _borderColorDefault = _border.Color;
    }

    protected override void OnFrame()
    {
        // Moves the cosine from -1..1 to 0..1. At the moment the cooldown starts the pulse is 1,
        // so the border begins at the full cooldown colour; for the sign, 1 means a scale of 1.25
        // and 0 its normal size.
        var pulse = (MathF.Cos((Engine.CooldownStartTime - Clock.RealNow) * _borderColorLerpSpeed) + 1) / 2;
        _border.Color = Engine.IsCoolingDown ? Color.Lerp(_borderColorDefault, _borderColorCooldown, pulse) : _borderColorDefault;
        _sign.LocalScale = new(IsLowEnergy ? 1 + ThrobScale * pulse : 1);
    }
}

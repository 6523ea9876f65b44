namespace WrackleGame;

/// <summary>
/// The sign above a building under the energy overlay: a line for each thing in it that makes, stores or uses energy.
/// </summary>
public sealed class EnergyOverlayWorldIcon : OverlayPlate
{
    [Authored] ChildBehaviourCache<EnergyOverlayLine> _lines = new();

    EnergyGridConnector _connector = null!;

    protected override Vector2 Room => new(84, 12 + 27 * _lines.Count);

    protected override void OnStarted() => _connector = GetInParents<EnergyGridConnector>()!;

    protected override void OnFrame()
    {
        base.OnFrame();
        var atWork = 0;
        _lines.Reset();
        foreach (var component in _connector.Components)
        {
            if (EnergyReading.Of(component) is not { } reading) continue;
            _lines.Get(true).Show(component, reading);
            if (reading.IsActive) atWork++;
        }
        _lines.Trim();
        Rank = _connector.EnergyGrid is null ? 0 : _lines.Count + atWork;
    }
}

public sealed class EnergyOverlayLine : UiElement
{
    [Authored] Label _amountText = null!;
    [Authored] Image _charge = null!;
    [Authored] CanvasGroup _look = null!;
    [Authored] float _idleAlpha = 0.45f;
    /// <summary>Shown while a drifter works better or worse than an ordinary one.</summary>
    [Authored] SceneObject _goodEfficiency = null!, _badEfficiency = null!;

    public void Show(IEnergyGridComponent component, EnergyReading reading)
    {
        (_amountText.Text, _look.Alpha) = (reading.Text, reading.IsActive ? 1 : _idleAlpha);
        _charge.Transform.Parent!.SceneObject.SetActive(component is IEnergyGridStorage);
        if (component is IEnergyGridStorage storage) _charge.FillAmount = storage.NormalizedEnergyAmount;
        var bonus = component is EnergyManualProducer manual ? manual.ReturnAgentEnergyModifier() : 0;
        _goodEfficiency.SetActive(bonus > 0);
        _badEfficiency.SetActive(bonus < 0);
    }
}

/// <summary>Explains what a capstan or treadwheel delivers: its own rate, and the drifter's share.</summary>
public sealed class EnergyOverlayManualProducerTooltip : Tooltip
{
    [Authored] EnergyManualProducer _energyProducer = null!;

    protected override string ParsedText()
    {
        var modifier = _energyProducer.ReturnAgentEnergyModifier();
        return base.ParsedText()
            .Replace("%ENERGY_BASE%", $"<b>{_energyProducer.RechargeSpeed}</b>", StringComparison.Ordinal)
            .Replace("%ENERGY_MODIFIER%", $"<b>{(modifier > 0 ? "+" : "")}{modifier:F0}</b>", StringComparison.Ordinal);
    }
}

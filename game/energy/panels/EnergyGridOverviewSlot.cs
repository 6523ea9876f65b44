/*
 * Fills one grid's page in two parts. Initialize lists producers, consumers and storages as rows,
 * and that selection stands until it is called again, though the rows renew their own numbers.
 * UpdateTotals runs at the end of Initialize and on late frames to keep the sums, the storage bar,
 * the net figure and the dial current.
 */
namespace WrackleGame;

/// <summary>One grid's page: what it gains, loses and stores, row by row and in sum.</summary>
public sealed class EnergyGridOverviewSlot : UiElement
{
    [Authored] Label _energyNet = null!, _storedEnergy = null!, _totalGainText = null!, _totalLossText = null!;
    [Authored] Image _batteryStorage = null!, _energyNetImage = null!;
    [Authored] ChildBehaviourCache<EnergyGridOverviewSlotUI> _gains = new(), _losses = new(), _batteries = new();
    [Authored] EnergyGridEfficiencyUI _gridEfficiency = null!;
    [Authored] Color _positiveColor = Color.White, _negativeColor = Color.White;
    [Authored] Sprite _positiveEnergyImage = null!, _negativeEnergyImage = null!;

    EnergyGrid? _energyGrid;

    protected override void OnLateFrame() => UpdateTotals();

    public void Initialize(EnergyGrid grid)
    {
        _energyGrid = grid;
        List(_gains, grid.Producers);
        List(_losses, grid.Consumers);
        List(_batteries, grid.Components.Where(component => component is IEnergyGridStorage));
        UpdateTotals();
    }

    static void List(ChildBehaviourCache<EnergyGridOverviewSlotUI> rows, IEnumerable<IEnergyGridComponent> components)
    {
        rows.Reset();
        foreach (var component in components) rows.Get(true).Initialize(component);
        rows.Trim();
    }

    void UpdateTotals()
    {
        // A late frame can come before the first Initialize, when there is no grid to sum up.
        if (_energyGrid is not { } grid) return;
        var (gain, loss) = (grid.ReturnEnergyProduction(), grid.ReturnEnergyConsumption());
        var (stored, capacity) = (grid.ReturnStorageEnergy(), grid.ReturnStorageCapacity());
        (_totalGainText.Text, _totalLossText.Text) = ($"{gain:+0;+0;0}", $"{loss:-0;-0;0}");
        _storedEnergy.Text = $"{stored:F0}/{capacity:F0}";
        // A grid without storages has a capacity of 0; the bar is then empty instead of dividing
        // by zero.
        _batteryStorage.FillAmount = capacity > 0 ? stored / capacity : 0;
        _gridEfficiency.CalculateEfficiency(grid);

        var isShort = gain < loss;
        // A negative number brings its own sign, but a plus has to be written: gain 5 and loss 8
        // show -3, gain 8 and loss 5 show +3. A balance of 0 counts as positive.
        _energyNet.Text = isShort ? $"{gain - loss:F0}" : $"+{gain - loss:F0}";
        _energyNet.Color = _energyNetImage.Color = isShort ? _negativeColor : _positiveColor;
        _energyNetImage.Sprite = isShort ? _negativeEnergyImage : _positiveEnergyImage;
    }
}

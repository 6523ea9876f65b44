/*
 * Gives the energy elements of the panels one life cycle. Activate looks for a T on the building
 * or decoration; Show hides the element if there is none, or else sets Shown and calls OnShown and
 * Refresh at once. OnLateFrame then repeats Refresh while the component exists. The panels below
 * add an id and what to draw, and can use Shown in OnShown and Refresh because both are called
 * after it is set.
 */
namespace WrackleGame;

/// <summary>An element of the building panel, and perhaps of the decoration panel, that shows one energy component.</summary>
public abstract class EnergyPanelElement<T> : UiElement, IBuildablePanelElement where T : Component
{
    public abstract BuildablePanelElementId Id { get; }

    /// <summary>Set while the element is shown.</summary>
    protected T Shown { get; private set; } = null!;

    protected override void OnLateFrame()
    {
        if (Shown.Exists()) Refresh();
    }

    /// <summary>
    /// For an unfinished building Show is not reached, so the element stays as active as it was and
    /// only the result tells the caller.
    /// </summary>
    public bool Activate(Buildable buildable, bool finished) => finished && Show(buildable.Get<T>());

    public void Activate(Decoration decoration) => Show(decoration.Get<T>());

    public void Deactivate() => SceneObject.SetActive(false);

    /// <summary>Once, for what stays the same while it is shown.</summary>
    protected virtual void OnShown() { }

    protected abstract void Refresh();

    bool Show(T? component)
    {
        // Shown is set after this, so code that runs on activation still finds the previous
        // component, or null the first time.
        SceneObject.SetActive(component.Exists());
        if (!component.Exists()) return false;
        Shown = component;
        OnShown();
        Refresh();
        return true;
    }
}

public sealed class EnergyStoragePanel : EnergyPanelElement<EnergyStorage>, IDecorationPanelElement
{
    [Authored] Image _energySlider = null!;
    [Authored] Label _energyAmountText = null!;

    public override BuildablePanelElementId Id => BuildablePanelElementId.EnergyStorage;
    DecorationPanelElementId IDecorationPanelElement.Id => DecorationPanelElementId.EnergyStorage;

    protected override void Refresh()
    {
        _energySlider.FillAmount = Shown.NormalizedEnergyAmount;
        _energyAmountText.Text = $"{Shown.EnergyAmount:F0}/{Shown.EnergyCapacity:F0}";
    }
}

public sealed class EnergyGridInfoPanel : EnergyPanelElement<EnergyGridConnector>, IDecorationPanelElement
{
    [Authored] EnergyGridEfficiencyUI _efficiency = null!;

    public override BuildablePanelElementId Id => BuildablePanelElementId.EnergyGridInformation;
    DecorationPanelElementId IDecorationPanelElement.Id => DecorationPanelElementId.EnergyGridInformation;

    protected override void Refresh()
    {
        // Alone or among bare masts it is a grid that wants nothing, and the dial would say that all is well.
        _efficiency.SceneObject.SetActive(Shown.HasConnections() && Shown.EnergyGrid is { CanDeliver: true });
        // Without a grid the dial was hidden by the line above, so its old reading does not show.
        if (Shown.EnergyGrid is { } grid) _efficiency.CalculateEfficiency(grid);
    }
}

public sealed class EnergyManualProducerPanel : EnergyPanelElement<EnergyManualProducer>
{
    [Authored] EnergyFillSlider _energySlider = null!;
    [Authored] Label _outputText = null!;
    [Authored] TermRef _unmanned;

    public override BuildablePanelElementId Id => BuildablePanelElementId.EnergyManualProducer;

    /// <summary>
    /// Set once, not in Refresh, so that the slider is not written to on each frame while the
    /// player drags it.
    /// </summary>
    protected override void OnShown() => _energySlider.Show(Shown);

    /// <summary>
    /// With nobody at work the _unmanned text replaces the rate. The format drops an empty decimal:
    /// 2.5 shows as +2.5 and 3 as +3.
    /// </summary>
    protected override void Refresh() =>
        _outputText.Text = Shown.GeneratingAgent.Exists()
            ? $"{Shown.GeneratingAgent.Name}: +{Shown.Production:0.#}"
            : _unmanned.Text;
}

namespace WrackleGame;

/// <summary>The fire of a workshop that burns fuel: what is left of it, and what is on its way.</summary>
public sealed class ProductionPanelProducerEnergy : UiElement
{
    [Authored] Image _storedBar = null!;
    [Authored] Image _incomingBar = null!;
    [Authored] Image _icon = null!;

    ProducerEnergy? _producerEnergy;

    protected override void OnLateFrame()
    {
        if (!_producerEnergy.Exists()) return;
        var (stored, expected) = (_producerEnergy.StoredEnergy, _producerEnergy.GetStoredAndIncomingItemEnergy());
        // The whole bar is the fire for a full queue of the chosen recipe.
        var workshop = _producerEnergy.Producer;
        var full = workshop.MaximumQueuedRecipes * workshop.SelectedRecipe.ProductionTime * workshop.Properties.EnergyCost;
        (_storedBar.FillAmount, _incomingBar.FillAmount) = ((stored / full).Clamp01(), (expected / full).Clamp01());
    }

    public void Initialize(ProducerEnergy? producerEnergy)
    {
        _producerEnergy = producerEnergy;
        SceneObject.SetActive(producerEnergy is { BurnsFuel: true });
        _icon.Sprite = producerEnergy.OrNull()?.EnergyItemSprite;
    }
}

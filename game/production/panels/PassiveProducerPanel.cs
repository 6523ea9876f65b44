/*
 * Adds the farm's own parts to the shared panel: a cell for each slot, the duration under the
 * present weather, and a description with pollution. On activation the base class calls
 * OnActivated to make the cells, then SelectRecipe, which fills in the rest. After that
 * OnLateFrame moves the progress on and rewrites the duration when the efficiency has changed.
 */
namespace WrackleGame;

/// <summary>A farm: what its slots are filled with, how long that takes in this weather, and how far each has come.</summary>
public sealed class PassiveProducerPanel : ProducerPanel
{
    [Authored] Label _recipeDisplayDurationField = null!;
    /// <summary>With %DAYS%.</summary>
    [Authored] TermRef _durationText;
    [Authored] Label _recipeDescription = null!;
    /// <summary>With %ITEM%, which foul air makes of the product.</summary>
    [Authored] TermRef _foulAirText;
    [Authored] RecipeWeatherModifierEntry _recipeWeatherModifier = null!;
    [Authored] SceneObject _pollutionIcon = null!;
    [Authored] Label _pollutionText = null!;
    [Authored] ChildBehaviourCache<RecipeItemDisplay> _itemDisplayCache = new();

    /// <summary>
    /// The efficiency for which the duration was last written; OnLateFrame compares against it to
    /// avoid rebuilding the text in each frame.
    /// </summary>
    float _efficiencyShown;

    public override BuildablePanelElementId Id => BuildablePanelElementId.Farm;

    protected override Producer.Type Kind => Producer.Type.Farm;

    protected override void OnLateFrame()
    {
        if (!Producer.Exists()) return;
        // Cells and queue share their index, so there must be at least as many cells as queued
        // recipes; OnActivated makes one for each possible place.
        for (var slot = 0; slot < Producer.QueuedRecipes.Count; slot++)
            _itemDisplayCache[slot].ShowProgress(Producer.QueuedRecipes[slot]);
        if (Producer.SelectedRecipe.Properties.Efficiency != _efficiencyShown) UpdateDuration();
    }

    public override void SelectRecipe(int index)
    {
        base.SelectRecipe(index);
        UpdateDuration();
        var product = Producer.SelectedRecipe.GetFirstProducedItemProperties();
        var productHere = Producer.SelectedRecipe.Properties.GetProducedItemsHere().FirstOrDefault()?.ItemProperties;
        // Only when the place yields something other than the recipe's normal product is the
        // sentence about foul air added.
        var spoilt = productHere == product ? "" : " " + _foulAirText.Text.Replace("%ITEM%", productHere?.LocalizedName);
        _recipeDescription.Text = product?.LocalizedDescription + spoilt;
        // Without a product the comparison with null is false, so the icon is hidden and the
        // number stays empty.
        _pollutionIcon.SetActive(product?.ConsumptionPollution > 0);
        _pollutionText.Text = $"{product?.ConsumptionPollution}";
    }

    protected override void OnActivated()
    {
        _itemDisplayCache.Reset();
        for (var slot = 0; slot < Producer.MaximumQueuedRecipes; slot++) _itemDisplayCache.Get(active: true);
        _itemDisplayCache.Trim();
    }

    protected override void UpdateQueue()
    {
        // Runs over the cells and not the queue, so that unused slots are cleared: with four slots
        // and two queued recipes, the last two cells get null.
        for (var slot = 0; slot < _itemDisplayCache.Count; slot++)
            _itemDisplayCache[slot].Initialize(Producer.QueuedRecipes.ElementAtOrDefault(slot));
    }

    void UpdateDuration()
    {
        var recipe = Producer.SelectedRecipe;
        _efficiencyShown = recipe.Properties.Efficiency;
        _recipeDisplayDurationField.Text = _durationText.Text.Replace("%DAYS%", recipe.GetCurrentProductionTimeString());
        _recipeWeatherModifier.Initialize(recipe.Properties);
    }
}

/*
 * Ties a panel to one producer at a time and leaves the queue's look to the derived classes.
 * Activate checks the kind, builds the toggles, subscribes to the queue, and then calls
 * OnActivated and SelectRecipe in that order. A click on a toggle comes back to SelectRecipe with
 * the recipe's index.
 */
namespace WrackleGame;

/// <summary>
/// What the panels of workshops and farms share: a choice of recipes, the chosen one's card, and the goods made.
/// </summary>
public abstract class ProducerPanel : UiElement, IBuildablePanelElement
{
    [Authored] ChildBehaviourCache<ProductionPanelRecipeToggle> _recipeToggleCache = new();
    [Authored] RecipeDisplay _recipeDisplay = null!;
    [Authored] InventoryView _exportView = null!;

    public abstract BuildablePanelElementId Id { get; }

    /// <summary>The one that was shown last.</summary>
    protected Producer Producer { get; private set; } = null!;

    protected abstract Producer.Type Kind { get; }

    public bool Activate(Buildable buildable, bool finished)
    {
        // Lets go of the producer shown before, whose queue would otherwise go on updating this
        // panel.
        Deactivate();
        if (!finished || buildable.ReturnExtendable<Producer>() is not { } producer || producer.Properties.Type != Kind)
            return false;
        Producer = producer;
        SceneObject.SetActive(true);
        _recipeToggleCache.Reset();
        foreach (var recipe in producer.Recipes)
            if (recipe.IsUnlocked()) _recipeToggleCache.Get(active: true).Initialize(recipe, SelectRecipe);
        _recipeToggleCache.Trim();
        _exportView.Initialize(buildable.Inventory, SubInventoryType.Export);
        producer.QueueUpdatedEvent.Add(OnQueueUpdated);
        // The derived panel makes its queue cells here, and SelectRecipe fills them through
        // UpdateQueue, so the order matters.
        OnActivated();
        SelectRecipe(producer.SelectedRecipeIndex);
        return true;
    }

    public virtual void Deactivate()
    {
        // The producer stays set after this, so a late call still finds one, and closing twice
        // only repeats the removal.
        if (Producer.Exists()) Producer.QueueUpdatedEvent.Remove(OnQueueUpdated);
        SceneObject.SetActive(false);
    }

    public virtual void SelectRecipe(int index)
    {
        // The choice is kept by the producer, which is how Activate finds it again when the panel
        // reopens.
        Producer.SetSelectedRecipe(index);
        _recipeDisplay.SetRecipe(Producer.SelectedRecipe);
        UpdateQueue();
    }

    protected abstract void OnActivated();

    protected abstract void UpdateQueue();

    void OnQueueUpdated(Buildable buildable)
    {
        // The card is only marked and redraws in its next late frame, while the queue is redrawn
        // at once.
        _recipeDisplay.SetUIUpdateFlag();
        UpdateQueue();
    }
}

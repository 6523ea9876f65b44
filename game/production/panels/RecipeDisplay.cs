/*
 * Redraws on demand instead of in each frame. Changes in the community's stock and in the
 * producer's malfunctions only set a flag, and the next OnLateFrame redraws once, however many
 * came in. SetRecipe does not wait for that and draws at once. The ordered amount has no signal
 * here, so it is compared in each frame.
 */
namespace WrackleGame;

/// <summary>A recipe's card: what it takes, with how much of that the town has for it, and what it gives.</summary>
public sealed class RecipeDisplay : UiElement
{
    [Authored] Label _recipeNameText = null!;
    [Authored] Label? _amountToProduceText;
    [Authored] ChildBehaviourCache<RecipeItemDisplay> _ingredientDisplayCache = new();
    [Authored] ChildBehaviourCache<RecipeItemDisplay> _producedItemDisplayCache = new();
    [Authored] ChildBehaviourCache<PlaceableAlertIcon> _malfunctionIconCache = new();

    /// <summary>
    /// Remembered from OnEnabled, so that OnDisabled unsubscribes from the very inventory that was
    /// subscribed to.
    /// </summary>
    CommunityInventory? _stock;
    /// <summary>
    /// Null until the first amount is written, so that an order of 0 also reaches the label.
    /// </summary>
    int? _amountToProduce;
    bool _updateUI;

    public Producer.Recipe? Recipe { get; private set; }

    protected override void OnEnabled()
    {
        _stock = Community.PlayerCommunity?.Inventory;
        _stock?.InventoryUpdatedEvent.Add(SetUIUpdateFlag);
        // Changes of the stock went unheard while the card was disabled, so it counts as outdated.
        SetUIUpdateFlag();
    }

    protected override void OnLateFrame()
    {
        if (_updateUI) UpdateDisplay();
        UpdateAmountToProduce();
    }

    protected override void OnDisabled() => _stock?.InventoryUpdatedEvent.Remove(SetUIUpdateFlag);

    // The fonts draw the sign for "without end" at half the height of a digit.
    public static string FormatOrder(Producer.Recipe recipe) =>
        recipe.IsContinuous ? "<size=160%>∞</size>" : $"{recipe.AmountToProduce}";

    public void SetRecipe(Producer.Recipe recipe)
    {
        // Before the recipe is replaced, or its producer would go on flagging this card. With two
        // recipes of one producer, removing and adding leaves a single subscription.
        Recipe?.Producer.MalfunctionsUpdated.Remove(SetUIUpdateFlag);
        Recipe = recipe;
        recipe.Producer.MalfunctionsUpdated.Add(SetUIUpdateFlag);
        _recipeNameText.Term = recipe.Properties.LocalizedName;
        UpdateDisplay();
        UpdateAmountToProduce();
    }

    public void SetUIUpdateFlag() => _updateUI = true;

    void UpdateAmountToProduce()
    {
        // The label is optional; a card without one skips the amount altogether.
        if (Recipe is null || _amountToProduce == Recipe.AmountToProduce || !_amountToProduceText.Exists()) return;
        (_amountToProduce, _amountToProduceText.Text) = (Recipe.AmountToProduce, FormatOrder(Recipe));
    }

    void UpdateDisplay()
    {
        _updateUI = false;
        if (Recipe is not { } recipe) return;
        _ingredientDisplayCache.Reset();
        foreach (var needed in recipe.Ingredients)
        {
            var (kind, amount) = (needed.ItemProperties, needed.Amount);
            // Goods already in hand for this recipe count along with the free ones. With 4 needed,
            // 1 free and 2 in hand, the cell reads 3/4 and is drawn as lacking; with 3 free it
            // reads 5/4 and is not.
            var available = recipe.CountFree(kind) + recipe.CountIngredientsInHand(kind);
            var cell = _ingredientDisplayCache.Get(active: true);
            cell.Initialize(recipe, kind, available < amount, $"{available}/{amount}");
        }
        _ingredientDisplayCache.Trim();

        _producedItemDisplayCache.Reset();
        foreach (var made in recipe.ProducedItems)
            _producedItemDisplayCache.Get(active: true).Initialize(recipe, made.ItemProperties, false, $"{made.Amount}");
        _producedItemDisplayCache.Trim();

        // A recipe has one malfunction at most, so the list holds one entry or none, and none
        // clears the icons.
        PlaceableAlertIcon.Fill(_malfunctionIconCache, recipe.Malfunction is { } trouble ? [trouble] : []);
    }
}

/*
 * Mirrors one recipe of a producer. Initialize sets what stays the same, namely the pictures and
 * the name, and UpdateState runs in each frame for what changes: the choice, the malfunction and
 * the order. A press goes out through the callback with the recipe's index, and the producer's
 * answer is read back in the next update.
 */
namespace WrackleGame;

/// <summary>One recipe to choose, with how many are ordered or else what holds it up.</summary>
public sealed class ProductionPanelRecipeToggle : MBToggle
{
    [Authored] Image _itemImage = null!;
    /// <summary>Tells apart two recipes that give the same thing, by what they take.</summary>
    [Authored] Image _sourceImage = null!;
    [Authored] Image _malfunctionImage = null!;
    [Authored] Image _malfunctionDisc = null!;
    [Authored] BoxStyle _majorStyle = null!, _minorStyle = null!;
    [Authored] SceneObject _orderBadge = null!;
    [Authored] Label _amountField = null!;
    [Authored] TermRef _orderedText, _continuousText;
    [Authored] ItemTooltip _tooltip = null!;

    Action<int>? _onChosen;
    /// <summary>
    /// The amount last written to the badge; null before the first update, so that even an amount
    /// of 0 is written once.
    /// </summary>
    int? _amount;

    public Producer.Recipe? Recipe { get; private set; }

    protected override void OnLateFrame() => UpdateState();

    public void Initialize(Producer.Recipe recipe, Action<int> onChosen)
    {
        (Recipe, _onChosen) = (recipe, onChosen);
        var product = recipe.GetFirstProducedItemProperties();
        _itemImage.Sprite = product is null ? null : recipe.GetIcon(product);
        _sourceImage.Sprite = recipe.GetFirstIngredientItemProperties()?.InventorySprite;
        // Needs both a picture of the first ingredient and another recipe with the same product;
        // otherwise the small image stays off.
        _sourceImage.Enabled = _sourceImage.Sprite is not null && recipe.SharesProduct;
        _tooltip.Initialize(recipe.Properties.LocalizedName);
        UpdateState();
    }

    protected override void OnValueChanged(bool value)
    {
        // Being switched off is not reported, so a change from one recipe to another calls the
        // callback only for the new one.
        if (value && Recipe is not null) _onChosen?.Invoke(Recipe.Index);
    }

    void UpdateState()
    {
        if (Recipe is not { } recipe) return;
        // The producer decides which one is on, so a choice made elsewhere shows here too. Without
        // notifying, this does not count as a press.
        SetIsOnWithoutNotify(recipe == recipe.Producer.SelectedRecipe);
        var trouble = recipe.Malfunction;
        _malfunctionDisc.SceneObject.SetActive(trouble is not null);
        if (trouble is { Alert: var alert })
        {
            // Set only while there is trouble; otherwise the disc is hidden and its old picture
            // does not matter.
            _malfunctionImage.Sprite = alert.UIIconProperties.Sprite;
            _malfunctionDisc.Style = alert.Alert == PlaceableAlertProperties.AlertType.Major ? _majorStyle : _minorStyle;
        }
        // What stands above has to run in each frame, what stands below only after a change of the
        // amount, so new checks that depend on anything else belong above this line.
        if (_amount == recipe.AmountToProduce) return;
        _amount = recipe.AmountToProduce;
        _orderBadge.SetActive(_amount != 0);
        _amountField.Text = RecipeDisplay.FormatOrder(recipe);
        _tooltip.Note = _amount == 0 ? default : recipe.IsContinuous ? _continuousText : _orderedText;
    }
}

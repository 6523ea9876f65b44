/*
 * Shows a recipe by filling two item lists, one for the products and one for what is required, and
 * two labels. The parameters derive the required items and the product names from the recipe,
 * while the duration arrives as finished text.
 */
namespace WrackleGame;

/// <summary>A recipe: what it takes at this game's difficulty, how long, and what comes of it.</summary>
public sealed class ProductionRecipeWidget : ParameterWidget<ProductionRecipeWidget.Parameters>
{
    /// <summary>
    /// A search finds a recipe by its products and its duration, not by the items it takes.
    /// </summary>
    public sealed record Parameters(ProductionRecipeProperties Recipe, string ProductionDurationString) : BaseParameters
    {
        /// <summary>
        /// Worked out once, when the parameters are created, so Show tests and displays the same
        /// list.
        /// </summary>
        public ItemListWidget.Parameters ItemListParameters { get; } = new(Recipe.GetBalancing().RequiredItems);
        public string ProductNames => string.Join(", ", Recipe.ProducedItems.Select(made => made.ItemProperties.LocalizedName));
        public override IEnumerable<string> Words => [ProductNames, ProductionDurationString];
    }

    [Authored] ItemListWidget _producedItems = null!;
    [Authored] ItemListWidget _itemListWidget = null!;
    [Authored] Label _productionTimeLabel = null!;

    /// <summary>Says in words what the pictures of the products show.</summary>
    [Authored] Label _productLabel = null!;

    protected override void Show(Parameters parameters)
    {
        _producedItems.Initialize(new ItemListWidget.Parameters(parameters.Recipe.ProducedItems));
        _productLabel.Text = parameters.ProductNames;
        // A recipe that takes nothing hides the whole list instead of showing it empty or with
        // zeros.
        if (parameters.ItemListParameters.HasItems()) _itemListWidget.Initialize(parameters.ItemListParameters);
        else _itemListWidget.SceneObject.SetActive(false);
        _productionTimeLabel.Text = parameters.ProductionDurationString;
    }
}

namespace WrackleGame;

/// <summary>A recipe: what it takes at this game's difficulty, how long, and what comes of it.</summary>
public sealed class ProductionRecipeWidget : ParameterWidget<ProductionRecipeWidget.Parameters>
{
    public sealed record Parameters(ProductionRecipeProperties Recipe, string ProductionDurationString) : BaseParameters
    {
        public ItemListWidget.Parameters ItemListParameters { get; } = new(Recipe.GetBalancing().RequiredItems);
    }

    [Authored] ItemListWidget _producedItems = null!;
    [Authored] ItemListWidget _itemListWidget = null!;
    [Authored] Label _productionTimeLabel = null!;

    /// <summary>Says in words what the pictures of the products show.</summary>
    [Authored] Label _productLabel = null!;

    protected override void Show(Parameters parameters)
    {
        var products = parameters.Recipe.ProducedItems;
        _producedItems.Initialize(new ItemListWidget.Parameters(products));
        _productLabel.Text = string.Join(", ", products.Select(product => product.ItemProperties.LocalizedName));
        if (parameters.ItemListParameters.HasItems()) _itemListWidget.Initialize(parameters.ItemListParameters);
        else _itemListWidget.SceneObject.SetActive(false);
        _productionTimeLabel.Text = parameters.ProductionDurationString;
    }
}

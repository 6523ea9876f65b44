namespace WrackleGame;

/// <summary>How fast a recipe runs in the weather of this moment; hidden for one that the weather leaves alone.</summary>
public sealed class RecipeWeatherModifierEntry : ModifierEntryBase, IUIProperties
{
    [Authored] TermRef _title;
    [Authored] Sprite? _sign;

    string IUIProperties.Name => _title.Text;
    string IUIProperties.Description => _title.Text;
    Sprite? IUIProperties.Icon => _sign;

    public void Initialize(ProductionRecipeProperties recipe)
    {
        if (recipe.DependsOnWeather) Initialize(this, (int)MathF.Round(recipe.Efficiency * 100));
        else SceneObject.SetActive(false);
    }
}

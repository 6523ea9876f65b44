namespace WrackleGame;

/// <summary>How fast a recipe runs in the weather of this moment; hidden for one that the weather leaves alone.</summary>
public sealed class RecipeWeatherModifierEntry : ModifierEntryBase, IUIProperties
{
    Weather? _weather;

    string IUIProperties.Name => _weather!.Name;
    string IUIProperties.Description => _weather!.Name;
    Sprite? IUIProperties.Icon => _weather!.Icon;

    public void Initialize(ProductionRecipeProperties recipe)
    {
        _weather = recipe.DependsOnWeather ? WeatherManager.Instance?.Weather : null;
        SceneObject.SetActive(_weather is not null);
        if (_weather is null) return;
        Initialize(this, Numbers.RoundToInt(recipe.Efficiency * 100));
        Background.Color = _weather.WorldMapRangeColor;
    }
}

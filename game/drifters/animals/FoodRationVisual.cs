namespace WrackleGame;

/// <summary>One bird's ration as it lies on the bird house.</summary>
public sealed class FoodRationVisual : Component
{
    [Authored] SceneObject _halfEatenVisual = null!;
    [Authored] SceneObject _uneatenVisual = null!;

    public void UpdateVisual(int portions)
    {
        _halfEatenVisual.SetActive(portions == 1);
        _uneatenVisual.SetActive(portions > 1);
    }
}

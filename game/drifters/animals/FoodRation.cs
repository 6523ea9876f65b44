namespace WrackleGame;

/// <summary>The food at one place of a bird house, in portions.</summary>
public sealed class FoodRation(int capacity, int count)
{
    public int Capacity => capacity;
    public int Count { get; set; } = count;

    public float ReturnProgress() => (float)Count / capacity;
}

/// <summary>A ration as it lies on the bird house.</summary>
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

/// <summary>A ration in the bird house's panel.</summary>
public sealed class RationedFoodSlot : UiElement
{
    [Authored] Slider _rationSlider = null!;
    [Authored] Tooltip _tooltip = null!;
    [Authored] Image _image = null!;

    public void Initialize(ItemProperties foodProperties)
    {
        _image.Sprite = foodProperties.InventorySprite;
        _tooltip.LocalizedText = foodProperties.NameTerm;
        UpdatePortion(0);
    }

    public void UpdatePortion(int rations) => _rationSlider.Value = rations;
}

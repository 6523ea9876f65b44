namespace WrackleGame;

/// <summary>Chooses a kind of crop in the <see cref="CropPanel"/>.</summary>
public sealed class CropPanelTab : UiElement
{
    [Authored] Toggle _toggle = null!;
    [Authored] Image _icon = null!;
    [Authored] ItemTooltip _tooltip = null!;

    CropPanel _panel = null!;

    public CropDecorationProperties CropProperties { get; private set; } = null!;

    protected override void OnCreated() => _toggle.ValueChanged.Add(_ => _panel.SetSelectedCrop(CropProperties));

    public void Initialize(CropPanel panel, CropDecorationProperties kind)
    {
        (_panel, CropProperties, _icon.Sprite) = (panel, kind, kind.Yield.ItemProperties.InventorySprite);
        _tooltip.Initialize(kind.Yield.ItemProperties);
    }

    public void ShowSelection(CropDecorationProperties selected) => _toggle.SetIsOnWithoutNotify(selected == CropProperties);
}

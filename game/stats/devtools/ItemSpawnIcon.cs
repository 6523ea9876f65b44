namespace WrackleGame;

public sealed class ItemSpawnIcon : UiElement, IPointerClickHandler
{
    [Authored] Image _backgroundImage = null!;
    [Authored] Image _itemImage = null!;

    public ItemProperties Properties { get; private set; } = null!;

    public Signal<ItemProperties> SpawnEvent { get; } = new();

    public void Initialize(ItemProperties properties)
    {
        Properties = properties;
        _backgroundImage.Color = properties.ItemType.Color;
        _itemImage.Sprite = properties.InventorySprite;
        Get<ItemTooltip>()?.Initialize(properties);
    }

    public void OnPointerClick(PointerEvent e) => SpawnEvent.Raise(Properties);
}

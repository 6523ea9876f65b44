/*
 * A button that shows one item kind and hands that kind to SpawnEvent when clicked. Initialize
 * must come before the first click, because Properties is null until then.
 */
namespace WrackleGame;

public sealed class ItemSpawnIcon : Button
{
    [Authored] Image _backgroundImage = null!;
    [Authored] Image _itemImage = null!;

    public ItemProperties Properties { get; private set; } = null!;

    public Signal<ItemProperties> SpawnEvent { get; } = new();

    protected override void OnCreated()
    {
        base.OnCreated();
        Clicked.Add(() => SpawnEvent.Raise(Properties));
    }

    public void Initialize(ItemProperties properties)
    {
        Properties = properties;
        _backgroundImage.Color = properties.ItemType.Color;
        _itemImage.Sprite = properties.InventorySprite;
        Get<ItemTooltip>()?.Initialize(properties);
    }
}

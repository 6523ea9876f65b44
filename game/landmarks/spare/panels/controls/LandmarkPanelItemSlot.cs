/*
 * Compares stock with need once per Initialize, and shows the result as a colour and a count; it
 * doesn't follow later changes in stock.
 */
namespace WrackleGame;

/// <summary>What something at a landmark takes, against what the town has.</summary>
public sealed class LandmarkPanelItemSlot : UiElement
{
    static readonly Color Enough = new(0, 1, 0), Short = new(1, 0, 0);

    [Authored] Image _background = null!, _icon = null!;
    [Authored] Label _counter = null!;

    public bool MeetsRequirement { get; private set; }

    public void Initialize(ItemProperties item, int required, int available)
    {
        // An exact match is enough: 3/3 is green, 2/3 is red.
        MeetsRequirement = available >= required;
        _background.Color = MeetsRequirement ? Enough : Short;
        (_icon.Sprite, _counter.Text) = (item.InventorySprite, $"{available}/{required}");
    }
}

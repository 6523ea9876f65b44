using Stage = WrackleGame.QueuedRecipe.Stage;

namespace WrackleGame;

/// <summary>A cell for one kind of a recipe, for a place of a workshop's queue, or for a farm's slot.</summary>
public sealed class RecipeItemDisplay : UiElement, IPointerClickHandler
{
    /// <summary>Coloured by the kind's type, and grey while the kind is lacking.</summary>
    [Authored] Image? _backgroundImage;
    [Authored] Image _itemImage = null!;
    [Authored] bool _ignoreItemIconOverride;
    [Authored] Label _amountText = null!;
    [Authored] Image? _progressBar;

    /// <summary>What a farm's slot turns its contents into, which may be another thing than the farm is set to by now.</summary>
    [Authored] Image? _productImage;
    [Authored] ItemTooltip _tooltip = null!;
    [Authored(Default = "light")] Ink _validTextColor = null!;
    [Authored(Default = "low")] Ink _invalidTextColor = null!;

    public ItemProperties? ItemProperties { get; private set; }
    public bool ItemDisabled { get; private set; }
    public TermRef Note { set => _tooltip.Note = value; }

    /// <summary>Only on a cell that is also a button, which a gamepad can press as well.</summary>
    public Signal OnLeftClickEvent { get; } = new();
    public Signal OnRightClickEvent { get; } = new();

    protected override void OnCreated() => Get<Button>()?.Clicked.Add(OnLeftClickEvent.Raise);

    /// <summary>Without a kind the cell is empty.</summary>
    public void Initialize(Producer.Recipe? recipe, ItemProperties? itemProperties, bool itemDisabled, string amount = "")
    {
        (ItemProperties, ItemDisabled) = (itemProperties, itemDisabled);
        (_amountText.Text, _amountText.Ink) = (amount, itemDisabled ? _invalidTextColor : _validTextColor);
        _tooltip.Initialize(itemProperties);
        _itemImage.Enabled = itemProperties is not null;
        _itemImage.Color = Color.White.WithAlpha(itemDisabled ? 0.55f : 1);
        if (itemProperties is { } kind)
            _itemImage.Sprite = _ignoreItemIconOverride ? kind.InventorySprite : recipe?.GetIcon(kind);
        if (_backgroundImage.Exists())
            _backgroundImage.Color = ItemSettings.Current.ReturnSlotColor(itemProperties, !itemDisabled);
    }

    /// <summary>A farm's slot shows what it waits for, what ripens in it, or its harvest.</summary>
    public void Initialize(QueuedRecipe? slot)
    {
        var product = slot?.ReturnFirstProducedItemProperties();
        // Dew and kelp come from nothing.
        var source = slot?.ReturnFirstRequiredItemProperties() ?? product;
        var isRipe = slot is { RecipeStage: Stage.WaitingToExportItems };
        var isWaiting = !isRipe && slot is not { IsSupplied: true };
        Initialize(slot?.Recipe, isRipe ? product : source, isWaiting);
        ShowBecoming(isRipe || source == product ? null : product);
        Note = isWaiting ? ItemSettings.Current.WaitingForResourceTooltip : default;
        ShowProgress(slot);
    }

    public void ShowProgress(QueuedRecipe? slot)
    {
        SetProgress(slot?.NormalizedProgress ?? 0);
        if (slot is { IsSupplied: true }) _amountText.Text = slot.GetRemaingProductionDaysString();
    }

    public void SetProgress(float progress)
    {
        if (_progressBar.Exists()) _progressBar.FillAmount = progress;
    }

    void ShowBecoming(ItemProperties? product)
    {
        _tooltip.Product = product;
        if (!_productImage.Exists()) return;
        _productImage.Sprite = product?.InventorySprite;
        _productImage.SceneObject.SetActive(product is not null);
    }

    public void OnPointerClick(PointerEvent e)
    {
        // A finger that rested here has only read what a press does.
        if (e is { Button: MouseButton.Right, PointerId: < 0 }) OnRightClickEvent.Raise();
    }
}

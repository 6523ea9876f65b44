using System.Globalization;

namespace WrackleGame;

/// <summary>
/// The production limit of one kind. It keeps no number of its own, so it always shows the limit that is in force.
/// </summary>
public sealed class ResourceManagementInputField : Selectable
{
    const string Infinite = "∞";
    const string Signs = "0123456789-" + Infinite;

    [Authored] InventoryPanelItemSlot _itemSlot = null!;
    /// <summary>How many of the kind there are and how many more are to come. It shows only while some are.</summary>
    [Authored] Label _stockField = null!;
    [Authored] InputField _input = null!;
    [Authored] Button _increaseButton = null!;
    [Authored] Button _decreaseButton = null!;
    [Authored] Button _infiniteButton = null!;

    /// <summary>What a step up or down does, for the buttons and for a gamepad.</summary>
    [Authored] TermRef _more = new("Limits_More"), _set = new("Limits_Set"), _fewer = new("Limits_Less"),
        _remove = new("Limits_Remove");

    public bool IsLimited => Limit >= 0;
    public TermRef IncreaseHint => IsLimited ? _more : _set;
    public TermRef DecreaseHint => Limit > 0 ? _fewer : _remove;

    public ItemProperties ItemProperties { get; private set; } = null!;

    int Limit => GameManager.ResourceManager!.ReturnResourceLimit(ItemProperties);

    int Stock => Community.PlayerCommunity!.Inventory.ReturnStoredItemCount(ItemProperties);

    protected override void OnCreated()
    {
        base.OnCreated();
        _input.ValueChanged.Add(text => _input.SetTextWithoutNotify(string.Concat(text.Where(Signs.Contains))));
        _input.EditEnded.Add(UpdateResourceLimit);
        _increaseButton.Clicked.Add(() => Increase(isHeld: _increaseButton.IsRepeating));
        _decreaseButton.Clicked.Add(() => Decrease(isHeld: _decreaseButton.IsRepeating));
        _infiniteButton.Clicked.Add(SetInfinite);
    }

    protected override void OnLateFrame()
    {
        base.OnLateFrame();
        _itemSlot.SetCount(Stock);
        var areMoreComing = ResourceManager.CountToCome(ItemProperties) > 0;
        _stockField.SceneObject.SetActive(areMoreComing);
        if (areMoreComing) _stockField.Text = ResourceManager.DescribeStock(ItemProperties);
    }

    public void Initialize(ItemProperties itemProperties)
    {
        ItemProperties = itemProperties;
        _itemSlot.Initialize(itemProperties, Stock, showCounter: true);
        UpdateLimitField();
    }

    /// <summary>
    /// Raises the limit. From none it goes to 0, but not by a button that is merely held, which would go on from there.
    /// </summary>
    public void Increase(bool isHeld = false)
    {
        if (IsLimited || !isHeld) SetLimit(Math.Max(unchecked(Limit + 1), ResourceManager.NoLimit));
    }

    /// <summary>Lowers the limit. From 0 it goes to none, but not by a button that is merely held.</summary>
    public void Decrease(bool isHeld = false)
    {
        if (!IsLimited || Limit == 0 && isHeld) return;
        SetLimit(Limit - 1);
        // Whoever counts down quickly doesn't mean what the button does now.
        if (Limit == 0) EventSystem.SpendPress(hasTurned: true);
    }

    public void SetInfinite() => SetLimit(ResourceManager.NoLimit);

    public void SetLimit(int limitToSet)
    {
        GameManager.ResourceManager!.UpdateResourceLimit(ItemProperties, limitToSet);
        UpdateLimitField();
    }

    void UpdateResourceLimit(string text)
    {
        if (text == Infinite) SetInfinite();
        else SetLimit(int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var typed) ? typed : Limit);
    }

    void UpdateLimitField()
    {
        _input.SetTextWithoutNotify(IsLimited ? $"{Limit}" : Infinite);
        _increaseButton.Get<Tooltip>()!.LocalizedText = IncreaseHint;
        _decreaseButton.Get<Tooltip>()!.LocalizedText = DecreaseHint;
        _increaseButton.Get<StepSign>()!.Show(IsLimited ? null : 0);
        _decreaseButton.Get<StepSign>()!.Show(Limit == 0 ? ResourceManager.NoLimit : null);
        _decreaseButton.Interactable = _infiniteButton.Interactable = IsLimited;
    }
}

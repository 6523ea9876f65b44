using System.Globalization;

namespace WrackleGame;

/// <summary>
/// The production limit of one kind. It keeps no number of its own, so it always shows the limit that is in force.
/// </summary>
public sealed class ResourceManagementInputField : Selectable
{
    const string Infinite = "∞";
    const string Signs = "0123456789-" + Infinite;

    /// <summary>Presses that follow each other faster belong together.</summary>
    const float SeriesGap = 0.4f;

    [Authored] InventoryPanelItemSlot _itemSlot = null!;
    [Authored] InputField _input = null!;
    [Authored] Button _increaseButton = null!;
    [Authored] Button _decreaseButton = null!;
    [Authored] Button _infiniteButton = null!;
    [Authored] Label _notice = null!;

    /// <summary>What a step up or down does, for the buttons and for a gamepad.</summary>
    [Authored] TermRef _more = new("Limits_More"), _set = new("Limits_Set"), _fewer = new("Limits_Less"),
        _remove = new("Limits_Remove");

    /// <summary>Why the bar above may show more: it counts what is spoken for, too.</summary>
    [Authored] TermRef _stockNote = new("Limits_Stock");

    /// <inheritdoc cref="ResourceManager.ReturnBatch"/>
    int _batch;

    float _lastDecrease = float.NegativeInfinity;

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
        UpdateStock();
    }

    public void Initialize(ItemProperties itemProperties)
    {
        ItemProperties = itemProperties;
        UpdateBatch();
        _itemSlot.Initialize(itemProperties, Stock, showCounter: true);
        _itemSlot.Get<ItemTooltip>()?.Note = _stockNote;
        UpdateLimitField();
    }

    /// <summary>Another kind of workshop may make more at a time.</summary>
    public void UpdateBatch() => _batch = ResourceManager.ReturnBatch(ItemProperties);

    /// <summary>
    /// From no limit it goes to 0, and the field says at once that this stops the work. A button that is merely held changes
    /// nothing there: whoever wants to read its tip first mustn't find a small limit below his finger.
    /// </summary>
    public void Increase(bool isHeld = false)
    {
        if (IsLimited || !isHeld) SetLimit(Math.Max(unchecked(Limit + 1), ResourceManager.NoLimit));
    }

    /// <summary>
    /// From 0 it goes to no limit, but not by a button that is merely still held, nor by the last presses of a quick series:
    /// whoever counts down to 0 mustn't end with no limit.
    /// </summary>
    public void Decrease(bool isHeld = false)
    {
        var isSeries = isHeld || Clock.UnscaledNow - _lastDecrease < SeriesGap;
        _lastDecrease = Clock.UnscaledNow;
        if (Limit > 0 || Limit == 0 && !isSeries) SetLimit(Limit - 1);
    }

    public void SetInfinite() => SetLimit(ResourceManager.NoLimit);

    public void SetLimit(int limitToSet)
    {
        GameManager.ResourceManager!.UpdateResourceLimit(ItemProperties, limitToSet);
        UpdateLimitField();
    }

    void UpdateResourceLimit(string text)
    {
        // A press on the minus may have ended the typing. It was not yet the sign for no limit then.
        _lastDecrease = Clock.UnscaledNow;
        if (text == Infinite) SetInfinite();
        else SetLimit(int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var typed) ? typed : Limit);
    }

    void UpdateStock()
    {
        _itemSlot.SetCount(Stock);
        _notice.Text = ResourceManager.DescribeUnderWay(ItemProperties) is not "" and var coming
            ? coming
            : GameManager.ResourceManager!.ExplainLimit(ItemProperties, _batch);
        _notice.SceneObject.SetActive(_notice.Text != "");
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

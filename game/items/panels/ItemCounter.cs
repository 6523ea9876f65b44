namespace WrackleGame;

/// <summary>
/// How many portions of food or drink the town has free. It tells the tooltip, and colours a count when they run low.
/// </summary>
public sealed class ItemCounter : SceneBehaviour, ITextVariables
{
    [Authored] Item.Tags _tagToCount;
    [Authored] Label _text = null!;
    [Authored(Default = "low")] Ink _warningInk = null!;

    public float Amount { get; private set; } = -1;

    public bool IsLow { get; private set; }

    protected override void OnStarted()
    {
        Community.PlayerCommunity?.Inventory.InventoryUpdatedEvent.Add(UpdateCounter);
        Community.PlayerCommunity?.AgentsUpdatedEvent.Add(UpdateCounter);
        UpdateCounter();
    }

    public string ReplaceVariables(string text)
    {
        // The rules may have changed since the stock last did.
        UpdateCounter();
        return text
            .Replace("%PORTIONS%", $"{Amount:0.#}", StringComparison.Ordinal)
            .Replace("%DAILY%", $"{Provisions.ReturnDailyPortions(_tagToCount):0.#}", StringComparison.Ordinal)
            .Replace("%ENOUGH%", $"{Provisions.ReturnEnough(_tagToCount):0.#}", StringComparison.Ordinal);
    }

    void UpdateCounter()
    {
        Amount = Provisions.ReturnPortions(_tagToCount);
        IsLow = Provisions.AreLow(_tagToCount);
        _text.Ink = IsLow ? _warningInk : null;
    }
}

namespace WrackleGame;

/// <summary>
/// How many portions of food or drink the town has free. It tells the tooltip, and colours a count when they run low.
/// </summary>
public sealed class ItemCounter : SceneBehaviour, ITextVariables
{
    [Authored] Item.Tags _tagToCount;
    [Authored] bool _thresholdPerAgent;
    [Authored] int _warningThreshold = Provisions.LowPerDrifter;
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
        var objection = Provisions.IsAnybodyForbiddenAllFood ? Texts.Get("Hud_Food_Forbidden") : "";
        return text
            .Replace("%PORTIONS%", $"{Provisions.ReturnPortions(_tagToCount):0.#}", StringComparison.Ordinal)
            .Replace("%DAILY%", Texts.Get($"Hud_Portions_{DietVital.Mode}"), StringComparison.Ordinal)
            .Replace("%DIETS%", objection, StringComparison.Ordinal);
    }

    void UpdateCounter()
    {
        if (Community.PlayerCommunity is not { } town) return;
        Amount = town.Inventory.ReturnNutritionalValue(_tagToCount);
        IsLow = Amount < _warningThreshold * (_thresholdPerAgent ? town.Agents.Count : 1);
        _text.Ink = IsLow ? _warningInk : null;
    }
}

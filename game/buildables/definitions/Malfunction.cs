namespace WrackleGame;

/// <summary>
/// What keeps a thing from working, with what that is about: an item or a duty. Whoever finds the trouble hands over both, and
/// its sign, its tooltip and its panel show this record.
/// </summary>
/// <param name="Alert">Which trouble it is.</param>
/// <param name="Subject">What it is about.</param>
/// <param name="LeftToFires">How many logs it could have, if it didn't leave them to the fires.</param>
public readonly record struct Malfunction(PlaceableAlertProperties Alert, Asset? Subject = null, int LeftToFires = 0)
    : IComparable<Malfunction>
{
    public string Summary => Describe(Alert.Summary.Text);

    public string Describe(string text)
    {
        var name = (Subject as ItemProperties)?.LocalizedName ?? (Subject as AssignmentSetting)?.Name.Text ?? "";
        text = text.Replace("%SUBJECT%", name, StringComparison.Ordinal);
        if (Subject is not ItemProperties kind || !text.Contains('%')) return text;
        return text.Replace("%STOCK%", ResourceManager.DescribeStock(kind), StringComparison.Ordinal)
            .Replace("%FREE%", ResourceManager.DescribeFree(kind, LeftToFires), StringComparison.Ordinal)
            .Replace("%FULL%", Texts.Get(WhyNotStored(kind)), StringComparison.Ordinal);
    }

    /// <summary>Sorts the worst trouble first.</summary>
    public int CompareTo(Malfunction other) =>
        BuildableSettings.Current.ReturnRank(Alert) - BuildableSettings.Current.ReturnRank(other.Alert);

    static string WhyNotStored(ItemProperties kind) =>
        !Community.PlayerCommunity!.Storages.Exists(store => store.AcceptsItem(kind)) ? "Stock_NotAccepted"
        : kind.IsLiquid ? "Stock_TanksFull"
        : "Stock_StoresFull";
}

/// <summary>What one source reports: each alert at most once, with its latest subject.</summary>
public sealed class MalfunctionList
{
    readonly List<Malfunction> _malfunctions = [];

    /// <returns>Whether that is news.</returns>
    public bool Set(PlaceableAlertProperties alert, bool holds, Asset? subject = null)
    {
        var place = 0;
        while (place < _malfunctions.Count && _malfunctions[place].Alert != alert) place++;
        var isShown = place < _malfunctions.Count;
        if (isShown ? holds && _malfunctions[place].Subject == subject : !holds) return false;
        if (isShown) _malfunctions.RemoveAt(place);
        if (!holds) return true;
        _malfunctions.Add(new(alert, subject));
        if (BuildableSettings.Current.ReturnRank(alert) < 0)
            Log.Error($"'{alert}' needs its place in malfunctionOrder in content/settings/buildables.yaml", alert);
        return true;
    }

    public void Clear() => _malfunctions.Clear();

    public void Populate(List<Malfunction> malfunctions, PlaceableAlertProperties.AlertType minimumAlertType)
    {
        foreach (var malfunction in _malfunctions)
            if (malfunction.Alert.Alert >= minimumAlertType) malfunctions.AddUnique(malfunction);
    }
}

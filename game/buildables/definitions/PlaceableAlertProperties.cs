namespace WrackleGame;

/// <summary>Something that a building or decoration reports: what it is doing, or what keeps it from working.</summary>
public sealed class PlaceableAlertProperties : Asset
{
    /// <summary>A major alert also floats above the building; a minor one shows only in its panel.</summary>
    public enum AlertType { Minor = 0, Major = 1 }

    [Authored] public AlertType Alert;
    [Authored] public TermRef Summary;
    [Authored("icon")] public IconProperties UIIconProperties = null!;
    [Authored("worldIcon")] IconProperties? _worldIconProperties;
    /// <summary>What it leads to, and what therefore isn't reported beside it.</summary>
    [Authored] public PlaceableAlertProperties? Consequence;
    /// <summary>Opens the window where the player can help.</summary>
    [Authored] public ActionBase? Remedy;

    public IconProperties WorldIconProperties => _worldIconProperties ?? UIIconProperties;

    /// <summary>A status that the player should see stands above the building while nothing worse is wrong there.</summary>
    public static void AddStatus(List<PlaceableAlertProperties> signs, PlaceableAlertProperties? status)
    {
        if (status is { Alert: AlertType.Major } && signs.TrueForAll(sign => sign.Alert == AlertType.Minor)) signs.Add(status);
    }

    /// <summary>One icon at most: several alerts share a common one.</summary>
    public static void Show(WorldIconHandler? icons, IReadOnlyList<PlaceableAlertProperties> alerts)
    {
        if (!icons.Exists()) return;
        icons.ClearAllIcons();
        if (alerts.Count > 1) icons.AddIcon(BuildableSettings.Current.MultipleMalfunctionsIconProperties);
        else if (alerts is [var only]) icons.AddIcon(only.WorldIconProperties);
    }
}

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

    public IconProperties WorldIconProperties => _worldIconProperties ?? UIIconProperties;

    /// <summary>One icon at most: several faults share a common one, and any fault hides the status.</summary>
    public static void Show(
        WorldIconHandler? icons, IReadOnlyList<PlaceableAlertProperties> majorMalfunctions, PlaceableAlertProperties? status)
    {
        if (!icons.Exists()) return;
        icons.ClearAllIcons();
        if (majorMalfunctions.Count > 1) icons.AddIcon(BuildableSettings.Current.MultipleMalfunctionsIconProperties);
        else if (majorMalfunctions is [var only]) icons.AddIcon(only.WorldIconProperties);
        else if (status is { Alert: AlertType.Major }) icons.AddIcon(status.WorldIconProperties);
    }
}

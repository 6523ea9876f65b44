namespace WrackleGame;

/// <summary>Something that a building or decoration reports: what it is doing, or what keeps it from working.</summary>
public sealed class PlaceableAlertProperties : Asset
{
    /// <summary>A major alert also floats above the building; a minor one shows only in its panel.</summary>
    public enum AlertType { Minor = 0, Major = 1 }

    [Authored] public AlertType Alert;
    /// <summary>One sentence that is true whenever the alert holds. "%SUBJECT%" is what it is about.</summary>
    [Authored] public TermRef Summary;
    [Authored("icon")] public IconProperties UIIconProperties = null!;
    [Authored("worldIcon")] IconProperties? _worldIconProperties;
    /// <summary>Opens the window where the player can help.</summary>
    [Authored] public ActionBase? Remedy;

    public IconProperties WorldIconProperties => _worldIconProperties ?? UIIconProperties;
}

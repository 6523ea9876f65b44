namespace WrackleGame;

/// <summary>Stands for the signs above the roofs of many buildings. Its tooltip can name the "%FUEL%" that they lack.</summary>
public sealed class SharedAlertWarningBubble : WarningBubble, ITextVariables
{
    [Authored] PlaceableAlertProperties[] _alerts = [];

    protected override GameEventType[] Events => [GameEventType.SharedAlertsUpdated];

    static List<Buildable> Buildings => Community.PlayerCommunity?.Buildables ?? [];

    public string ReplaceVariables(string text)
    {
        var fuels = Buildings.Where(IsAffected).Select(building => building.Fuel).OfType<ItemProperties>().Distinct();
        return text.Replace("%FUEL%", string.Join(", ", fuels.Select(fuel => fuel.LocalizedName)), StringComparison.Ordinal);
    }

    protected override void Check(GameEvent? gameEvent)
    {
        foreach (var building in Buildings) SetListed(building.SceneObject, ObjectType.Buildable, IsAffected(building));
    }

    bool IsAffected(Buildable building) =>
        Array.Exists(_alerts, alert => building.Community.SharedAlerts.ReturnGathered(alert).Contains(building));
}

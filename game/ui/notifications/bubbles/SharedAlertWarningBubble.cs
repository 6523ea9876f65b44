namespace WrackleGame;

/// <summary>
/// Stands for the signs above the roofs of many buildings. "%FUEL%" in its tooltip is what they lack, and where that comes from;
/// "%ADVICE%" is why the town gets none of it, or else how it gets some.
/// </summary>
public sealed class SharedAlertWarningBubble : WarningBubble, ITextVariables
{
    [Authored] PlaceableAlertProperties[] _alerts = [];
    [Authored] TermRef _advice;

    protected override GameEventType[] Events => [GameEventType.SharedAlertsUpdated];

    static List<Buildable> Buildings => Community.PlayerCommunity?.Buildables ?? [];

    public string ReplaceVariables(string text)
    {
        var fuels = Buildings.Where(IsAffected).Select(building => building.Fuel).OfType<ItemProperties>().Distinct().ToArray();
        var shortage = GameManager.ResourceManager!.ExplainShortage(
            Array.ConvertAll(fuels, static fuel => new CountedItemProperty(fuel, 1)));
        return text.Replace("%FUEL%", string.Concat(fuels.Select(Describe)), StringComparison.Ordinal)
            .Replace("%ADVICE%", shortage.GetOrDefault(_advice.Text), StringComparison.Ordinal);

        static string Describe(ItemProperties fuel) => $"\n<b>{fuel.LocalizedName}</b>{ItemSources.Of(fuel).Describe()}";
    }

    protected override void Check(GameEvent? gameEvent)
    {
        foreach (var building in Buildings) SetListed(building.SceneObject, ObjectType.Buildable, IsAffected(building));
    }

    bool IsAffected(Buildable building) =>
        Array.Exists(_alerts, alert => building.Community.SharedAlerts.ReturnGathered(alert).Contains(building));
}

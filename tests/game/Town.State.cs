using WrackleGame;

namespace Wrackle.Tests;

// What a test that has waited in vain tells about its town.
public sealed partial class Town
{
    string State => string.Join('\n',
    [
        $"Day {TimeManager.DayCount}, with {Stocks} in stock",
        .. Drifters.Select(drifter => $"{drifter}: {drifter.CurrentActivity} {drifter.Assignment?.Project}"),
        .. Community.Buildables.Where(building => building.IsInConstruction()).Select(site => $"{site}: {site.BuildPhase}"),
    ]);

    string Stocks => string.Join(", ", ItemSettings.Current.ItemProperties
        .Select(kind => new CountedItemProperty(kind, Community.Inventory.ReturnCount(kind)))
        .Where(stock => stock.Amount > 0));
}

using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>What a save must bring back, whatever was going on: a line for each kind of thing with its number.</summary>
static class Census
{
    public static List<string> Take()
    {
        var town = Community.PlayerCommunity!;
        var holders = town.Buildables.Select(building => building.Inventory)
            .Concat(town.Agents.Select(drifter => drifter.Inventory));
        IEnumerable<string> things =
        [
            .. town.Agents.Union(Coming).Select(drifter => drifter.Name),
            .. town.Buildables.Select(
                building => building.Properties.AssetName + (building.BuildPhase.IsSalvaging() ? " going" : "")),
            .. town.DecorationSlots.SelectMany(grid => grid.Decorations).Select(decoration => decoration.Properties.AssetName),
            .. town.Buildables.Select(building => building.CustomName).OfType<string>(),
            .. town.DecorationSlots.SelectMany(grid => grid.Decorations.Select(decoration => decoration.CustomName))
                .OfType<string>(),
            .. town.Buildables.Select(building => building.Get<Storage>()).OfType<Storage>().Select(store => store.Filter)
                .Select(filter => $"Takes {filter.AcceptedTags} and {filter.AcceptedItems.Count} kinds:"),
            .. town.Markers.Select(buoy => buoy.MarkerCursorProperties.Name),
            .. holders.SelectMany(inventory => inventory.SubInventories).SelectMany(partition => partition.ReturnAllItems())
                .Select(item => item.Properties.Name),
            .. EnergyGridManager.Grids.SelectMany(grid => grid.Links).SelectMany(link => link.Connected).Select(_ => "cable end"),
        ];
        return [.. things.CountBy(thing => thing).Select(count => $"{count.Key} {count.Value}").Order(StringComparer.Ordinal)];
    }

    /// <summary>
    /// How far the town gets, as a place and the way that its energy lasts from there. A town that a load moves back has the
    /// energy for that way again.
    /// </summary>
    public readonly record struct Berth(Vector2 Place, float Range)
    {
        const float Tolerance = 5;

        public static Berth Take()
        {
            var world = GameManager.WorldManager!.World!;
            var place = world.ShownTownheartPosition;
            return new(new(world.ReturnDistanceEast(place), place.Z), Engine.ReturnRange());
        }

        public bool IsWorth(Berth other) =>
            MathF.Abs(other.Range - Range - Vector2.Distance(Place, other.Place)) < Tolerance;
    }

    /// <summary>
    /// Whoever has said that he comes, and is still talking, is aboard as soon as the town is loaded. Whom a drifter is just
    /// fetching is fetched again.
    /// </summary>
    static IEnumerable<Agent> Coming => Scenes.FindAll<LandmarkRescueable>().Where(spot => spot.IsWaiting)
        .Select(spot => spot.Agent).OfType<Agent>()
        .Where(waiting => waiting.CurrentActivity == Activity.Landmark_RescueAccepted);

    /// <summary>
    /// What the story knows of, and what a drifter begins when he is next idle. A load may add to it: a building that had all its
    /// materials is then finished, and starts what waited for it.
    /// </summary>
    public static List<string> TakeQuests() =>
    [
        .. Assets.All<QuestProperties>().Where(quest => StoryManager.TryGetQuest(quest, out _)).Select(quest => quest.Name),
        .. Community.PlayerCommunity!.Agents
            .Select(drifter => drifter.Descriptor.TryGetQuestToStart(out var quest) ? quest.Name : null).OfType<string>(),
    ];
}

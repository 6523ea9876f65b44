using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Short cuts through a run with the story.</summary>
static class StoryHands
{
    static World World => GameManager.WorldManager!.World!;

    public static string? Scenario => StoryManager.TryGetScenarioInstance(out var scenario) ? scenario.Name : null;

    public static QuestProperties Definition(string quest) => Assets.Get<QuestProperties>(quest);

    public static Quest? Find(string quest) => StoryManager.TryGetQuest(Definition(quest), out var found) ? found : null;

    public static bool IsActive(string quest) => StoryManager.IsQuestActive(Definition(quest));

    public static bool IsDone(string quest) => StoryManager.IsQuestCompleted(Definition(quest));

    /// <summary>Hears the opening up to the question for a name, and gives one.</summary>
    public static void NameTheTown(this Town town)
    {
        town.Hear();
        town.Run(0.3f);
        Scenes.FindFirst<TownNamingPanel>()!.StartGame();
        WrackleSaveTask.FinishRunning();
    }

    /// <summary>A new game without lessons, at the start of its first main quest.</summary>
    public static Town StartVoyage(string stock = "")
    {
        var town = Town.Start(stock: stock, story: true);
        town.NameTheTown();
        town.HearOut();
        return town;
    }

    /// <summary>Also what is said around a reveal on the chart. Afterwards the chart and the quest log are closed.</summary>
    public static string HearOut(this Town town, params string[] answers)
    {
        List<string> heard = [];
        for (var turns = 0; turns == 0 || Talks.AreGoingOn || town.Chart.IsRevealing; turns++)
        {
            Assert.True(turns < 100, $"No end to: {string.Join('\n', heard)}");
            heard.AddRange(town.Hear(answers));
            GameManager.UIManager!.ClosePanel(PanelID.QuestLogPanel);
            town.Run(1);
        }
        if (town.Chart.IsOpen) town.CloseChart();
        return string.Join('\n', heard);
    }

    public static void SkipToDay(this Town town, int day)
    {
        while (town.DayNumber < day) town.SkipToNextMorning();
        WrackleSaveTask.FinishRunning();
    }

    /// <summary>Builds a store, and makes the heart so heavy that the whole town weighs that much with it.</summary>
    public static void Weigh(this Town town, float weight)
    {
        var rest = town.Community.ReturnWeight() - town.Heart.ReturnWeight() + Town.Definition("general_store").Weight;
        Town.Override(town.Heart.Properties, "_weight", weight - rest);
        town.Place("general_store", at: (-12, 6 * town.Community.Buildables.Count), finished: true);
        town.Run(0.3f);
    }

    /// <summary>In one jump, so that no region on the way is entered.</summary>
    public static void JumpTo(this Town town, Vector3 place)
    {
        var way = place - town.Position;
        town.Chart.Townheart.Teleport(place, World.TownheartRotation);
        town.Shift(way.X, way.Z);
        MovementEvent.DispatchStoppedMoving();
        town.Run(0.2f);
    }

    /// <summary>The westmost such region ahead in which the town has never been. The row grows until there is one.</summary>
    public static IWorldRegion EnterRegion(this Town town, Func<IWorldRegion, bool>? fits = null)
    {
        while (true)
        {
            var place = World.AllRegions
                .Where(region => !region.Flags.HasFlag(WorldRegionFlags.Visited) && fits?.Invoke(region) != false)
                .SelectMany(region => region.Landmarks)
                .Where(spot => !spot.Enabled && spot.WorldPosition.X > town.Position.X).MinBy(spot => spot.WorldPosition.X);
            if (place is null)
            {
                AddTile();
                continue;
            }
            town.JumpTo(place.WorldPosition);
            return place.Region!;
        }
    }

    public static string AddTile()
    {
        Assert.True(World.CanAddNextTile());
        World.AddNextTile(World.GetNextWorldTile(null)!, synchronous: true);
        return World.Tiles[^1].SubTileGeneratorPrefab!.Name;
    }

    /// <summary>Sails there, and takes everybody aboard without the swim.</summary>
    public static void RescueAll(this Town town, LandmarkSpawner place)
    {
        town.JumpTo(place.WorldPosition - new Vector3(70, 0, 0));
        foreach (var waiting in place.Action<LandmarkActionRescue>().Rescueables.ToList()) waiting.Spot.Rescue();
    }

    /// <summary>As if drifters had brought them in.</summary>
    public static void ReportSalvage(this Town town, GameEventType from, string item, int count)
    {
        for (var i = 0; i < count; i++)
            new AgentActionItemPropertiesEvent(from, town.Drifters[0], Town.Kind(item), DrifterAttributes.AttributeType.Salvaging)
                .Dispatch();
    }

    /// <summary>Leaves no free place for a castaway until <see cref="OpenTheSea"/>: all are seen, and the row is full.</summary>
    public static void CloseTheSea()
    {
        Town.Override(World.TileProperties, "_maximumActiveTileCount", World.Tiles.Count);
        foreach (var place in World.AllLandmarks.Where(place => !place.Enabled)) place.RaiseScoutingState(ScoutingState.Scouted);
    }

    public static void OpenTheSea() => Town.Override(World.TileProperties, "_maximumActiveTileCount", 7);
}

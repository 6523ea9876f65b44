using System.Globalization;
using System.Reflection;
using System.Runtime.CompilerServices;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// A new game to play in a test: <c>using var town = Town.Start(drifters: 2, stock: "planks 4");</c> It is a game of its own, so
/// the test's class has no base. When the test ends, the books are audited and nothing may have been logged.
/// </summary>
public sealed partial class Town : GameTest
{
    /// <summary>Long steps, so that minutes of play take a moment.</summary>
    public const float FrameTime = 0.05f;

    Town() { }

    public new Headless Game => base.Game;

    /// <summary>Another one after each load, as is everything in it.</summary>
    public Community Community => Community.PlayerCommunity!;

    public Buildable Heart => Construction.Townheart!.Buildable;

    public List<Agent> Drifters => Community.Agents;

    /// <param name="drifters">How many live there.</param>
    /// <param name="stock">What lies in the heart instead of a new game's goods, as in "planks 4, rope 2".</param>
    /// <param name="content">Definitions and templates for this test alone.</param>
    /// <param name="seed">The same seed gives the same town.</param>
    /// <param name="world">Empty water unless it says "story_world", "classic_world" or one of the test's own.</param>
    /// <param name="heart">"town_heart" or "barge_heart".</param>
    /// <param name="researched">False leaves the tech tree as locked as in a new game.</param>
    /// <param name="needs">Without them nobody eats, drinks, sleeps, takes dirt from swimming or has moods.</param>
    /// <param name="weather">Without it there are no weather zones.</param>
    /// <param name="story">With its scenarios and talks, in the story's world.</param>
    /// <param name="tutorial">The story begins with the lessons.</param>
    public static Town Start(int drifters = 3, string stock = "", string? content = null, int seed = 1, string? world = null,
        string heart = "town_heart", bool researched = true, bool needs = false, bool weather = false,
        bool story = false, bool tutorial = false)
    {
        var town = new Town();
        if (content is not null) Content.LoadText(content);
        var scenario = Assets.Get<GameSettings>("game").SessionSettings.StartingScenario;
        SetCrew(drifters);
        Override(scenario, "_townheart", Definition(heart));
        Override(scenario, "_startingResources", Array.Empty<CountedItemProperty>());
        if (story || tutorial) world ??= "story_world";
        if (world is not null) SetWorld(world);
        if (!needs) TakeNeedsAway();
        if (weather) SetFirstWeather("rain");

        // Tiles take their seed from the clock.
        Clock.WallTime = Clock.WallTime.AddTicks(seed);
        Dice.Shared.Seed = seed;
        town.StartGame(new() { HasStory = story || tutorial, IsTutorial = tutorial });
        if (researched)
            foreach (var node in GameSettings.Instance!.TechTree.Nodes) node.Unlock();
        GameManager.Instance!.RunSettings.SetDietVitalMode(DietVitalMode.ConsumptionRate);
        town.Give(stock);
        town.StartWatching();
        return town;
    }

    public static ItemProperties Kind(string id) => Assets.Get<ItemProperties>(id);

    /// <summary>Reads "planks 4, rope 2".</summary>
    public static CountedItemProperty[] Items(string items) =>
    [
        .. items.Split(',', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)
            .Select(entry => entry.Split(' '))
            .Select(words => new CountedItemProperty(Kind(words[0]), int.Parse(words[1], CultureInfo.InvariantCulture))),
    ];

    /// <summary>Changes an authored field of a definition, for this test.</summary>
    public static void Override(object asset, string field, object? value)
    {
        for (var type = asset.GetType(); type is not null; type = type.BaseType)
        {
            if (type.GetField(field, BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic) is not { } found)
                continue;
            found.SetValue(asset, value);
            return;
        }
        Assert.Fail($"{asset.GetType().Name} has no field '{field}'");
    }

    /// <summary>As if it had been played through long ago: without its talks.</summary>
    public static void CompleteQuest(string id)
    {
        if (StoryManager.TryGetQuest(Assets.Get<QuestProperties>(id), out _)) Assert.Fail($"'{id}' has been started");
        var quest = new Quest(Assets.Get<QuestProperties>(id));
        Override(quest, $"<{nameof(Quest.QuestState)}>k__BackingField", Quest.State.Completed);
        StoryManager.RestoreQuest(quest);
        QuestEvent.DispatchQuestCompleted(quest);
    }

    /// <summary>Puts new items into a store, by default the heart, and lets the town count them.</summary>
    public void Give(string items, Buildable? store = null)
    {
        var inventory = (store.OrNull() ?? Heart).Inventory;
        foreach (var counted in Items(items))
            for (var i = 0; i < counted.Amount; i++)
                Assert.True(inventory.AddItem(new(counted.ItemProperties)), $"'{inventory.Name}' doesn't take {counted}");
        inventory.LateUpdate();
    }

    /// <summary>What the town has free to use.</summary>
    public int Stock(string item) => Community.Inventory.ReturnCount(Kind(item));

    /// <summary>What lies in one building, reserved or not; not what it is made of.</summary>
    public int Stock(string item, Buildable building) => building.Inventory.SubInventories
        .Where(partition => partition.Type != SubInventoryType.Composition)
        .Sum(partition => partition.ReturnItemCount(Kind(item), includeReserved: true));

    /// <summary>Every one there is: stored, carried or built in. Nothing but using one up changes it.</summary>
    public int Total(string item) =>
        Inventories.SelectMany(inventory => inventory.SubInventories)
            .Sum(partition => partition.ReturnItemCount(Kind(item), true));

    /// <summary>Orders a building whose front faces the nearest part of the town, and joins the two.</summary>
    public Buildable Place(string building, (float X, float Z) at, bool finished = false)
    {
        var position = new Vector3(at.X, 0, at.Z);
        var neighbour = Community.Constructions.MinBy(other => Vector3.DistanceSquared(other.Transform.Position, position))!;
        var towards = neighbour.Transform.Position - position;
        var front = MathF.Abs(towards.X) > MathF.Abs(towards.Z) ? new Vector3(towards.X, 0, 0) : new(0, 0, towards.Z);
        var placed = Assets.Get<BuildableProperties>(building).Prefab.Instantiate(position, Angles.LookRotation(front));
        placed.Initialize(Community);
        if (placed.ReturnExtendable<Construction>() is { } construction)
        {
            construction.AddNeighbourConstruction(neighbour);
            neighbour.AddNeighbourConstruction(construction);
        }
        if (finished) placed.FinishBuilding();
        else placed.StartBuilding();
        return placed;
    }

    /// <summary>The buildings of a kind, oldest first: how a test finds them again after a load.</summary>
    public List<Buildable> Buildings(string building) =>
        Community.Buildables.FindAll(candidate => candidate.Properties.AssetName == building);

    public void Run(float seconds) => Game.Run(seconds, FrameTime);

    /// <summary>Fails the test when the time runs out first, and says what the town was doing then.</summary>
    public void RunUntil(Func<bool> condition, float maxSeconds = 120,
        [CallerArgumentExpression(nameof(condition))] string awaited = "")
    {
        if (!Game.RunUntil(condition, maxSeconds, FrameTime))
            Assert.Fail($"Not within {maxSeconds} s: {awaited}\n{State}");
    }

    /// <summary>Says what the value was when the time runs out first.</summary>
    public void RunUntil<T>(Func<T> value, T reaches, float maxSeconds = 120,
        [CallerArgumentExpression(nameof(value))] string awaited = "")
    {
        if (!Game.RunUntil(() => Equals(value(), reaches), maxSeconds, FrameTime))
            Assert.Fail($"Not {reaches} within {maxSeconds} s, but {value()}: {awaited}\n{State}");
    }

    /// <summary>Through a real file. Whatever the test held of the town before is gone afterwards.</summary>
    public void SaveAndLoad() => Load(Save());

    /// <summary>The file's bytes, with which <see cref="Load(byte[])"/> returns to this moment.</summary>
    public byte[] Save()
    {
        var run = Profile.ActiveRun!;
        if (!run.IsNamed) run.SetCommunityName("Testhaven");
        Clock.WallTime = Clock.WallTime.AddMinutes(1);
        // This kind of save is never refused for coming too soon after another.
        Assert.Equal(SaveFault.None, run.SaveBeforeSuspend());
        return File.ReadAllBytes(run.MostRecentSave!.Path);
    }

    public void Load(byte[] save)
    {
        var run = Profile.ActiveRun!;
        File.WriteAllBytes(run.MostRecentSave!.Path, save);
        Load(() => run.Load(run.MostRecentSave!));
        Game.Step(0);
    }

    /// <summary>What was logged since the last time: the test expected it.</summary>
    public new LogEntry[] TakeLog() => base.TakeLog();

    /// <summary>Writes down the events of these types, in order, until the next load.</summary>
    public new List<GameEventType> Listen(params GameEventType[] types) => GameTest.Listen(types);
}

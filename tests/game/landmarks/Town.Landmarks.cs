using System.Numerics;
using WrackleGame;

namespace Wrackle.Tests;

// Landmarks, and sailing to and from them.
public sealed partial class Town
{
    static World World => GameManager.WorldManager!.World!;

    /// <summary>In the order in which they were placed: how a test finds them again after a load.</summary>
    public List<LandmarkSpawner> Landmarks => [.. World.AllLandmarks];

    /// <summary>Puts a landmark into the world, so far from where the town lies now. Without a kind it is a free place.</summary>
    public LandmarkSpawner Landmark(string? kind, (float X, float Z) at, float turn = 0)
    {
        var position = World.TownheartWorldPosition + new Vector3(at.X, 0, at.Z);
        Assert.True(World.TryReturnTileContainingPosition(out var tile, position.Vector2TopDown()));
        var definition = kind is null ? null : Assets.Get<ActionsBehaviour>(kind);
        var place = new LandmarkSpawner(definition, position - tile.WorldPosition, Angles.FromEuler(0, turn, 0), null);
        place.SetWorldTileOffset(tile.WorldPosition);
        tile.AddLandmarkSpawner(place);
        LandmarkNotificationEvent.Spawned(place);
        World.RepositionTownheart(World.TownheartWorldPosition, World.TownheartRotation, 0);
        // It blocks the water, and its parts join the graph, in the next frames.
        Game.Step(0);
        Game.Step(0);
        return place;
    }

    /// <summary>Moves the town through the world at once, as closing the chart does.</summary>
    public void Shift(float x, float z = 0)
    {
        var goal = World.TownheartWorldPosition + new Vector3(x, 0, z);
        Community.StopNonInteractableProjects(goal, GameplaySettings.ReturnInteractionRadius());
        Assert.True(World.RepositionTownheart(goal, World.TownheartRotation, 0));
        Game.Step(0);
        Game.Step(0);
    }

    /// <summary>Landmarks of that kind get the parts of a test's own template from now on.</summary>
    public static void BuildFrom(string kind, string template) =>
        Override(Assets.Get<ActionsBehaviour>(kind), "_landmarkPrefab", Assets.Get<Template>(template).Root.Get<Landmark>());
}

/// <summary>What a player does in the landmark panel.</summary>
public static class LandmarkHands
{
    public static ActionsBehaviour Behaviour(this LandmarkSpawner place) => (ActionsBehaviour)place.LandmarkBehaviour!;

    public static T Action<T>(this LandmarkSpawner place) where T : LandmarkAction =>
        place.Behaviour().Actions.OfType<T>().First();

    public static LandmarkActionSalvage.Category Category(this LandmarkSpawner place, string category) =>
        place.Action<LandmarkActionSalvage>().Categories.Single(other => other.CategoryAsset!.Name == category);

    /// <summary>What is left of a category, reserved or not.</summary>
    public static int Left(this LandmarkSpawner place, string category) =>
        place.Category(category).ReturnCountedItems().Sum(kind => kind.ReturnCount(InventoryAuditor.CountType.All));

    /// <summary>All goods of these kinds are gone.</summary>
    public static void Strip(this LandmarkSpawner place, params string[] kinds)
    {
        using var goods = place.Action<LandmarkActionSalvage>().ReturnSalvageableItems(
            includeReserved: true, markedForSalvageOnly: false);
        foreach (var item in goods.FindAll(item => kinds.Contains(item.Properties.Name))) item.GiveUp();
    }

    public static LandmarkPanel Open(this Town town, LandmarkSpawner place)
    {
        if (!place.Behaviour().IsSelected())
            Selector.Select(place.Behaviour().Landmark!.SceneObject, ObjectType.Landmark, playSelectionSound: false);
        town.Game.Step(0);
        town.Game.Step(0);
        return Scenes.FindFirst<LandmarkPanel>()!;
    }

    /// <summary>Selects the landmark and presses the line of its panel that stands for this.</summary>
    public static void Tick(this Town town, LandmarkSpawner place, IToggleable line) =>
        town.Open(place).GetAllInChildren<LandmarkActionToggle>().Single(toggle => toggle.Toggleable == line).OnSubmit(new());

    public static void Tick(this Town town, LandmarkSpawner place, string category) => town.Tick(place, place.Category(category));
}

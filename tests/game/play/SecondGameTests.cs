using WrackleGame;

namespace Wrackle.Tests;

/// <summary>Tools, tallies and definitions outlive a game. None may carry anything of it into the next.</summary>
public sealed class SecondGameTests : GameTest
{
    [Fact]
    public void The_second_game_in_a_sitting_begins_like_the_first()
    {
        var first = Begin();
        foreach (var buoy in Community.PlayerCommunity!.Markers)
        {
            buoy.SetSizeIndex(2);
            buoy.SetAgentAmount(1);
        }
        CameraGameEvent.DispatchManualRotation(30);
        Load(LoadingScreen.LoadMainMenu);
        // Each time the sea rocks the deck in its own way.
        var differences = Begin().FindDifferences(first).Where(difference => !difference.Contains(".Position"));
        Assert.Equal("", string.Join('\n', differences));
    }

    /// <summary>With the lessons, and a buoy of each kind.</summary>
    SaveMutator Begin()
    {
        SetWorld("story_world");
        Clock.WallTime = new(2026, 6, 2, 8, 0, 0, DateTimeKind.Local);
        Dice.Shared.Seed = 1;
        StartGame(new() { HasStory = true, IsTutorial = true });
        Community.PlayerCommunity!.Name = "Haven";
        foreach (var tool in Assets.All<MarkerCursorProperties>())
            Assert.True(GameManager.WorldManager!.WrackleInWorld.Exists(piece => tool.TryToPlaceMarker(piece.Position).Exists()));
        Dice.Shared.Seed = 1;
        Assert.True(PersistenceManager.TryGetSaveData(out var file));
        return new(file);
    }
}

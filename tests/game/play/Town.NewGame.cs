using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>As a player gets it: the story's sea, the starting crew and goods, nothing researched.</summary>
    public static Town StartNewGame(int seed)
    {
        var town = new Town();
        SetWorld("story_world");
        Clock.WallTime = Clock.WallTime.AddTicks(seed);
        Dice.Shared.Seed = seed;
        town.StartGame();
        town.StartWatching();
        return town;
    }
}

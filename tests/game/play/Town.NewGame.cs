using WrackleGame;

namespace Wrackle.Tests;

public sealed partial class Town
{
    /// <summary>As a player gets it: the story's sea, the starting crew and goods, nothing researched.</summary>
    public static Town StartNewGame(int seed, string difficulty = "standard", string heart = "town_heart")
    {
        var town = new Town();
        Override(Assets.Get<GameSettings>("game").SessionSettings.StartingScenario, "_townheart", Definition(heart));
        SetWorld("story_world");
        Clock.WallTime = Clock.WallTime.AddTicks(seed);
        Dice.Shared.Seed = seed;
        town.StartGame(new() { Difficulty = Assets.Get<Difficulty>(difficulty) });
        town.StartWatching();
        return town;
    }
}

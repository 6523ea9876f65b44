using WrackleGame;

namespace Wrackle.Tests;

public class KilledSaveTests : SaveTest
{
    [Fact]
    public void A_game_that_is_ended_while_it_saves_leaves_the_old_save_or_the_new_one()
    {
        var dice = new Dice(20);
        foreach (var four in Enumerable.Range(0, 20).Chunk(4))
        {
            var games = four.Select(index => EndlessSaver.Start(Path.Combine(App.DataFolder, index.ToString()))).ToArray();
            foreach (var game in games)
            {
                Assert.Equal("saving", game.StandardOutput.ReadLine());
                game.WaitForExit(dice.Range(0, 40));
                game.Kill();
                game.WaitForExit();
            }
        }

        var root = App.DataFolder;
        for (var index = 0; index < 20; index++)
        {
            App.DataFolder = Path.Combine(root, index.ToString());
            OpenProfile();
            var run = Assert.Single(Profile.Runs);
            Assert.All(run.Saves, save => Assert.Equal(SaveProblem.None, save.Problem));
            Load(() => run.Continue());
            Assert.True(PersistenceManager.ReturnIsRestoredGame());
            Assert.Equal(2_000, Time.Days.Count);
        }
    }
}

using WrackleGame;

namespace Wrackle.Tests;

public class KilledSaveTests : SaveTest
{
    [Fact]
    public void A_game_that_is_ended_while_it_saves_leaves_the_old_save_or_the_new_one()
    {
        StartTown();
        Run.Save("One", SaveType.Manual);
        Pass();
        Run.Save("Other", SaveType.Manual);
        Pass();
        var (one, other) = (Run.Saves[1].Path, Run.Saves[0].Path);
        byte[][] whole = [File.ReadAllBytes(one), File.ReadAllBytes(other)];

        var dice = new Dice(20);
        foreach (var four in Enumerable.Range(0, 20).Chunk(4))
        {
            string[] targets = [.. four.Select(index => Path.Combine(App.DataFolder, "killed", $"{index}.wv"))];
            var games = targets.Select(target => EndlessSaver.Start(target, one, other)).ToArray();
            foreach (var game in games)
            {
                Assert.Equal("saving", game.StandardOutput.ReadLine());
                game.WaitForExit(dice.Range(0, 20));
                game.Kill();
                game.WaitForExit();
            }
            Assert.All(targets, target => Assert.Contains(File.ReadAllBytes(target), whole));
        }
    }
    [Fact]
    public void The_next_start_removes_what_killed_saves_left_and_no_file_of_the_players()
    {
        StartTown();
        var own = SavePath("Reef/mine.tmp");
        foreach (var path in new[] { own, SavePath($"Reef/Reef.wv.{Guid.NewGuid():N}.tmp") }) File.WriteAllText(path, "half");
        SafeFile.RemoveLeftovers(App.DataFolder);
        Assert.Equal(["Reef/Reef.wv", "Reef/mine.tmp"], Files());
    }
}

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
    public void What_a_killed_game_left_half_written_goes_unless_another_game_is_writing()
    {
        StartTown();
        var (folder, own) = (SaveFolders.Of("Reef"), Path.Combine(SaveFolders.Of("Reef"), "mine.tmp"));
        var half = Path.Combine(folder, $"Quick save.wv.{Guid.NewGuid():N}.tmp");
        foreach (var path in new[] { half, own }) File.WriteAllText(path, "half");
        using (SaveFolders.AwaitTurn()) Profile.FindSaves();
        Assert.True(File.Exists(half));
        Profile.FindSaves();
        Assert.Equal((false, true), (File.Exists(half), File.Exists(own)));
        Assert.Single(TakeLog());
    }

    [Theory]
    [InlineData("Quick save", true)]
    [InlineData("Evening", true)]
    [InlineData("Night", false)]
    public void A_save_that_a_killed_game_had_written_whole_takes_its_place_unless_a_newer_one_has_it(string name, bool takesIt)
    {
        StartTown();
        SaveAs("Evening");
        var killed = File.ReadAllBytes(SaveAs("Killed").Path);
        SaveAs("Night");
        File.WriteAllBytes(SavePath($"Reef/{name}.wv.{Guid.NewGuid():N}.tmp"), killed);
        OpenProfile();
        Assert.Equal(takesIt, killed.SequenceEqual(File.ReadAllBytes(SavePath($"Reef/{name}.wv"))));
        Assert.DoesNotContain(Files(), file => file.EndsWith(".tmp"));
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test with a town to save and load.</summary>
public abstract class SaveTest(string? folder = null) : GameTest(folder)
{
    protected static PlayerRun Run => Profile.ActiveRun!;

    protected void StartTown(string name = "Reef")
    {
        StartGame();
        Assert.True(Run.SetCommunityName(name));
        Pass();
    }

    /// <summary>A day passes for the player, so that he may save again.</summary>
    protected void Pass()
    {
        Clock.WallTime = Clock.WallTime.AddDays(1);
        Game.Step(10);
        WrackleSaveTask.FinishRunning();
        Game.Step(10);
    }

    protected static void LoseTown()
    {
        foreach (var drifter in Community.PlayerCommunity!.Agents.ToArray()) drifter.KillAgent();
    }

    protected SaveInfo SaveAs(string name)
    {
        Run.Save(name, SaveType.Manual);
        Pass();
        return Run.MostRecentSave!;
    }

    protected static string[] Files() => [.. Directory.GetFiles(SaveFolders.Root, "*", SearchOption.AllDirectories)
        .Select(path => Path.GetRelativePath(SaveFolders.Root, path).Replace('\\', '/')).Order(StringComparer.Ordinal)];

    protected static string SavePath(string file) => Path.Combine(SaveFolders.Root, file);

    protected static string ShownTexts => string.Join('\n', Scenes.FindAll<Label>().Select(label => label.Text));

    /// <summary>Everything in a save but its facts, byte for byte.</summary>
    protected static byte[] WorldIn(SaveInfo save)
    {
        var file = File.ReadAllBytes(save.Path);
        return SaveFrame.Open(new MemoryStream(file)).UnpackWorld(file);
    }
}

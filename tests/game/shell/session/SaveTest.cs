using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test with a player, a data folder of its own, and a game scene to save and load.</summary>
public abstract class SaveTest : HeadlessTest
{
    readonly string _folder;

    protected SaveTest(string? folder = null)
    {
        App.DataFolder = _folder = folder ?? Directory.CreateTempSubdirectory("wrackle-saves").FullName;
        Clock.WallTime = new(2026, 6, 1, 8, 0, 0, DateTimeKind.Local);
        Game.Step(10);
        new SceneObject("Settings").Add<ApplicationSettings>().SceneObject.KeepAcrossScenes();
        var world = SceneObject.Inert("World");
        world.Add<GameManager>();
        world.Add<TimeManager>();
        world.Add<PersistenceManager>();
        var camera = SceneObject.Inert("Camera");
        camera.Add<CameraController>();
        Assets.Register(new Template("scenes/_02_GameWorld", world, camera));
        Assets.Register(new Template("scenes/_01_MainMenu"));
        OpenProfile();
    }

    protected PlayerProfile Profile => Session.Profile!;
    protected PlayerRun Run => Profile.ActiveRun!;
    protected TimeManager Time => GameManager.TimeManager!;

    /// <summary>As when the program starts.</summary>
    protected void OpenProfile() => new SceneObject("Session").Add<Session>();

    protected void StartTown(string name = "Reef")
    {
        Profile.StartDebugRun(loadGameScene: true);
        _ = new Community("", CommunityType.Player);
        Time.Days.Add(new());
        Assert.True(Run.SetCommunityName(name));
        Pass();
    }

    /// <summary>A day passes for the player, so that he may save again.</summary>
    protected void Pass()
    {
        Clock.WallTime = Clock.WallTime.AddDays(1);
        Game.Step();
        Game.Step(10);
    }

    protected string[] Files() => [.. Directory.GetFiles(SaveFolders.Root, "*", SearchOption.AllDirectories)
        .Select(path => Path.GetRelativePath(SaveFolders.Root, path)).Order(StringComparer.Ordinal)];

    /// <summary>Everything in a save but its facts, byte for byte.</summary>
    protected static byte[] WorldIn(SaveInfo save)
    {
        var file = File.ReadAllBytes(save.Path);
        return SaveFrame.Open(new MemoryStream(file)).UnpackWorld(file);
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}

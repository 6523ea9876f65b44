using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A test in the real game, without a window: its own player, data folder and all content.</summary>
public abstract class GameTest : HeadlessTest
{
    readonly string _folder;

    protected GameTest(string? folder = null)
    {
        App.DataFolder = _folder = folder ?? Directory.CreateTempSubdirectory("wrackle").FullName;
        Clock.WallTime = new(2026, 6, 1, 8, 0, 0, DateTimeKind.Local);
        Content.Load();
        SetWorld("open_water");
        SetFirstWeather(null);
        Assets.Get<Template>("application").Root.Instantiate();
        Assert.True(Game.RunUntil(() => Session.IsReady, 1));
    }

    protected static PlayerProfile Profile => Session.Profile!;

    protected static TimeManager Time => GameManager.TimeManager!;

    /// <summary>Reads the player's files anew, as when the program starts.</summary>
    protected void OpenProfile()
    {
        Scenes.FindFirst<Session>()?.Destroy();
        new SceneObject("Session").Add<Session>();
        Assert.True(Game.RunUntil(() => Session.IsReady, 1));
    }

    /// <summary>The program ends and starts again; what it left on disk is all that remains.</summary>
    protected void Restart()
    {
        var (folder, log, now) = (App.DataFolder, Log.Written.Value, Clock.WallTime);
        StaticSlots.ResetAll();
        (App.DataFolder, Log.Written.Value, Workers.RunInline.Value, Clock.WallTime) = (folder, log, true, now);
        Content.Load();
        SetWorld("open_water");
        SetFirstWeather(null);
        Assets.Get<Template>("application").Root.Instantiate();
        Assert.True(Game.RunUntil(() => Session.IsReady, 1));
    }

    /// <summary>Starts a load and waits behind its bar.</summary>
    protected void Load(Action start)
    {
        start();
        Assert.True(Game.RunUntil(() => !LoadingScreen.IsLoading, 30), "The load never ended");
    }

    /// <summary>How many drifters the next new game starts with.</summary>
    protected static void SetCrew(int drifters) =>
        Town.Override(Assets.Get<GameSettings>("game").SessionSettings.StartingScenario, "_inhabitants", drifters);

    /// <summary>The world of the next new game. An empty one starts much faster than the real sea.</summary>
    protected static void SetWorld(string world) =>
        Assets.Get<WorldProperties>("world").DefaultTileProperties = Assets.Get<TileProperties>(world);

    /// <summary>Of the next new game's first zone. Without one the weather is fair everywhere.</summary>
    protected static void SetFirstWeather(string? weather) =>
        Town.Override(Assets.Get<WeatherSettings>("weather"), "_firstWeather",
            weather is null ? null : Assets.Get<Weather>(weather));

    /// <summary>A new game, past the question for the town's name.</summary>
    protected void StartGame(GameSetup setup = default)
    {
        Load(() => Profile.StartRun(setup));
        GameManager.UIManager!.ClosePanel(PanelID.TownNamingPanel);
        Game.Step();
    }

    /// <summary>Writes down the events of these types, in order.</summary>
    protected static List<GameEventType> Listen(params GameEventType[] types)
    {
        var heard = new List<GameEventType>();
        foreach (var type in types) GameEventDispatcher.AddListener(type, _ => heard.Add(type));
        return heard;
    }

    public override void Dispose()
    {
        base.Dispose();
        Directory.Delete(_folder, recursive: true);
    }
}

using WrackleGame;

namespace Wrackle.Tests;

/// <summary>One game, played by the automatic player from its real start, with the books audited after every day.</summary>
sealed class Voyage : IDisposable
{
    /// <param name="Seed">The same seed gives the same voyage.</param>
    /// <param name="Days">It ends after this day at the latest.</param>
    /// <param name="Heart">What the town grows around.</param>
    /// <param name="Preset">The difficulty.</param>
    /// <param name="Tutorial">It begins with the lessons.</param>
    /// <param name="Reload">It saves and loads at a random moment of every day.</param>
    /// <param name="SaveFolder">A data folder in which the town is left.</param>
    /// <param name="World">Another one than the story's.</param>
    /// <param name="From">The file of a saved town, in place of a new one.</param>
    /// <param name="Rules">A custom difficulty's, as in <c>difficulties.yaml</c>; what they don't name is off.</param>
    /// <param name="Habit">Where the player isn't sensible.</param>
    public sealed record Options(int Seed = 1, int Days = 90, string Heart = "town_heart", string Preset = "standard",
        bool Tutorial = false, bool Reload = false, string? SaveFolder = null, string? World = null, string? From = null,
        string? Rules = null, Habit Habit = Habit.None);

    readonly Headless _game = new();
    readonly Options _options;
    readonly Books _books = new();
    readonly Dice _dice;
    readonly HashSet<Agent> _dead = [];
    List<Agent> _ill = [];

    public Voyage(Options options)
    {
        (_options, _dice) = (options, new(options.Seed));
        Log.Written.Value.Add(entry =>
        {
            if (entry.Level != LogLevel.Info) Errors.Add($"{entry}");
        });
        StartGame();
        Player = new(_game, options.Habit);
    }

    public Headless Game => _game;

    public AutomaticPlayer Player { get; }

    /// <summary>All that was logged as a warning or worse, and every wrong book.</summary>
    public List<string> Errors { get; } = [];

    public Pace Pace { get; } = new();

    /// <summary>How often each job was seen being done in the last day's light.</summary>
    public Dictionary<string, int> Labour { get; } = [];

    public int Dead => _dead.Count;

    /// <summary>How often somebody has fallen ill.</summary>
    public int Illnesses { get; private set; }

    public int DaysPlayed { get; private set; }

    public bool IsOver => AutomaticPlayer.HasArrived || DaysPlayed >= _options.Days || Town.Agents.Count == 0;

    static Community Town => Community.PlayerCommunity!;

    static PlayerRun Run => Session.Profile!.ActiveRun!;

    public void PlayDay()
    {
        DaysPlayed = AutomaticPlayer.Day;
        Labour.Clear();
        Clock.WallTime = Clock.WallTime.AddMinutes(5);
        var reloadAt = _options.Reload ? _dice.Range(0f, 0.95f) : float.MaxValue;
        while (AutomaticPlayer.Day == DaysPlayed && !AutomaticPlayer.HasArrived && Town.Agents.Count > 0)
        {
            var crew = Town.Agents.ToList();
            Player.TakeTurn();
            _dead.UnionWith(crew.Except(Town.Agents));
            TakeNotes();
            if (AutomaticPlayer.TimeOfDay < reloadAt || !Run.IsNamed
                || AutomaticPlayer.HasArrived) continue;
            reloadAt = float.MaxValue;
            Save();
            Reload();
        }
        Pace.EndDay(DaysPlayed, Player.Sailed);
        Audit();
    }

    public void Audit()
    {
        foreach (var fault in _books.FindFaults()) Log.Error($"Wrong books on day {AutomaticPlayer.Day}: {fault}");
    }

    public void Reload() => Load(() => Run.Load(Run.MostRecentSave!));

    public void Save()
    {
        // Saves are told apart by their time.
        Clock.WallTime = Clock.WallTime.AddMinutes(1);
        if (Run.SaveBeforeSuspend() is not SaveFault.None and var fault) Log.Error($"The town wasn't saved: {fault}");
    }

    public void Load(Action start)
    {
        start();
        if (!_game.RunUntil(() => !LoadingScreen.IsLoading)) throw new InvalidOperationException("The load never ended.");
        _game.Step(0);
    }

    public void Dispose()
    {
        var folder = App.DataFolder;
        _game.Dispose();
        if (_options.SaveFolder is null) Directory.Delete(folder, recursive: true);
    }

    void StartGame()
    {
        App.DataFolder = _options.SaveFolder is { } folder
            ? Directory.CreateDirectory(folder).FullName : Directory.CreateTempSubdirectory("wrackle").FullName;
        // Tiles take their seed from the clock.
        Clock.WallTime = new DateTime(2026, 6, 1, 8, 0, 0, DateTimeKind.Local).AddTicks(_options.Seed);
        if (_options.From is { } file)
            File.Copy(file, Path.Combine(Directory.CreateDirectory(SaveFolders.Of("Oldhaven")).FullName, "Oldhaven.wv"));
        Content.Load();
        Assets.Get<Template>("application").Root.Instantiate();
        _game.RunUntil(() => Session.IsReady);
        Dice.Shared.Seed = _options.Seed;
        if (_options.From is null) StartNewTown();
        else ContinueOldTown(Session.Profile!.Runs.Single());
    }

    void ContinueOldTown(PlayerRun run)
    {
        Clock.WallTime = run.MostRecentSave!.TimeStamp.AddDays(1);
        Load(() => run.Continue());
    }

    void StartNewTown()
    {
        Load(() => Session.Profile!.StartRun(new()
        {
            IsTutorial = _options.Tutorial,
            HasStory = _options.World is null,
            TownheartProperties = Assets.Get<BuildableProperties>(_options.Heart),
            Difficulty = Assets.Get<Difficulty>(_options.Rules is null ? _options.Preset : "custom"),
            RunSettings = _options.Rules is { } rules ? Read(rules) : null,
            TileProperties = _options.World is { } world ? Assets.Get<TileProperties>(world) : null,
        }));
        if (NewGamePanel.IsNeeded) ChooseHeart();
    }

    static RunSettings Read(string rules)
    {
        Content.LoadText($"Difficulty rules_of_this_voyage: {{ runSettings: {{ {rules} }} }}");
        return Assets.Get<Difficulty>("rules_of_this_voyage").RunSettings;
    }

    void ChooseHeart()
    {
        _game.Run(1);
        Scenes.FindAll<TownheartToggle>().Single(toggle => toggle.TownheartProperties.AssetName == _options.Heart).IsOn = true;
        _game.Step();
        Scenes.FindFirst<TownheartSelector>()!.Confirm();
        _game.Step();
        Scenes.FindFirst<NewGamePanel>()!.StartGame();
        Scenes.FindFirst<NewGamePanel>()!.StartGame();
        _game.Run(1);
    }

    void TakeNotes()
    {
        Pace.Watch(DaysPlayed);
        var ill = Town.Agents.FindAll(drifter => drifter.Vitals.Pollution.CurrentDisease is not null);
        Illnesses += ill.Except(_ill).Count();
        _ill = ill;
        if (!TimeManager.ReturnIsDayTime()) return;
        foreach (var job in Town.Agents.Select(drifter => drifter.Assignment?.Project.Properties.Name ?? "idle"))
            Labour[job] = Labour.GetValueOrDefault(job) + 1;
    }
}

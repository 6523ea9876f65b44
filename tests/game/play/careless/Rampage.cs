using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>
/// One sitting of the careless player: orders, waits at any speed, saves and loads, with the books audited between.
/// </summary>
sealed class Rampage : IDisposable
{
    const int DeedsRemembered = 30;
    const int MostStepsBack = 400;

    readonly Voyage.Options _options;
    readonly Dice _dice;
    readonly Queue<string> _deeds = [];
    readonly bool _isRich;
    Voyage _voyage;
    CarelessPlayer _player;
    Flailing _flailing;
    IAftermath[] _aftermath = [];
    float _secondsPlayed;

    /// <param name="options">Its seed also decides every order.</param>
    /// <param name="isRich">Goods and knowledge fall from the sky, so that even a young town gets to try everything.</param>
    public Rampage(Voyage.Options options, bool isRich)
    {
        (_options, _dice, _isRich) = (options, new(options.Seed), isRich);
        StartProgram();
    }

    /// <summary>How often each control was worked.</summary>
    public Dictionary<string, int> Worked { get; } = [];

    /// <summary>The first of each kind, with the deeds that came before it.</summary>
    public Dictionary<string, string> Faults { get; } = [];

    /// <summary>Hears of every deed.</summary>
    public Action<string>? Trace { get; init; }

    public int Orders { get; private set; }

    public int Loads { get; private set; }

    /// <summary>What was played again after a load counts twice.</summary>
    public float DaysPlayed { get; private set; }

    Headless Game => _voyage.Game;

    static float Hour => TimeManager.CycleDuration / 24;

    static bool IsLost => !CarelessPlayer.IsInTown || App.QuitRequested
        || GameManager.UIManager!.IsPanelOpen(PanelID.GameOver) || AutomaticPlayer.HasArrived;

    /// <summary>An order, and what comes after it.</summary>
    public void TakeTurn()
    {
        if (!_dice.OneIn(6) || IsLost) GoBackToTown();
        if (_isRich && _dice.OneIn(8)) Windfall.Drop(_dice);
        _player.GiveAnOrder();
        Orders++;
        if (_dice.OneIn(50)) SaveAndLoad();
        if (!_dice.OneIn(4)) GoBackToTown();
        Wait(_dice.OneIn(15) ? _dice.Range(10f, 40f) : _dice.Range(0f, 3f));
        EndTurn();
    }

    /// <summary>A fit of clicks and keys that may lead anywhere, the menus too.</summary>
    public void Flail(int twitches)
    {
        for (; twitches > 0 && !App.QuitRequested; twitches--, Orders++) _flailing.Twitch();
        _flailing.LetGo();
        GoBackToTown();
        Wait(_dice.Range(0f, 20f));
        EndTurn();
    }

    /// <summary>Mishaps, and then a night and a day without an order or a load: whoever is stuck is found out.</summary>
    public void LeaveAlone()
    {
        Remember(nameof(LeaveAlone));
        GoBackToTown();
        _player.KillSomebody();
        PassAnHour();
        for (var hour = 1; hour < 24 && !TimeManager.ReturnIsDayTime(); hour++) PassAnHour();
        var loads = Loads;
        IAftermath[] aftermath = [new BoatAftermath(), new OrderAftermath()];
        foreach (var subject in aftermath) subject.Begin();
        _player.RearrangeAtNightfall();
        // With everybody asleep a night takes ten seconds, so it may be over by now, with nobody left to watch sleeping.
        _aftermath = TimeManager.ReturnIsDayTime() ? aftermath : [new SleepAftermath(), .. aftermath];
        // The architect plans all night, with houses in the store. Before the next one everybody would be sent to bed anew.
        Wait(8 * Hour, GameSpeed.Four);
        GoBackToTown();
        for (var hour = 8; hour < 22; hour++) PassAnHour();
        // Who was there before a load is gone, and so is what was watched.
        var faults = Loads == loads ? _aftermath.SelectMany(subject => subject.FindFaults()) : [];
        foreach (var fault in faults) Log.Error($"After a quiet day: {fault}");
        _aftermath = [];
        EndTurn();
    }

    public void Dispose() => _voyage.Dispose();

    [MemberNotNull(nameof(_voyage), nameof(_player), nameof(_flailing))]
    void StartProgram()
    {
        _voyage = new(_options);
        var screen = new ScreenHands(Game, _dice, Worked, Remember);
        (_player, _flailing) = (new(Game, _dice, screen, Remember), new(_dice, screen, Remember));
        _voyage.Errors.ForEach(error => Faults.TryAdd(error, error));
        Log.Written.Value.Add(NoteFault);
        Extensions.StartProgram.Value = program => Remember(program.FileName);
        Frame.Join(Stage.End, OnFrameEnded);
    }

    void OnFrameEnded()
    {
        if (LoadingScreen.IsLoading) return;
        _secondsPlayed += Clock.Delta;
        foreach (var subject in _aftermath) subject.Watch();
    }

    void EndTurn()
    {
        if (IsLost) GoBackToTown();
        DaysPlayed = _secondsPlayed / TimeManager.CycleDuration;
        _voyage.Audit();
    }

    void Wait(float gameSeconds, GameSpeed? speed = null)
    {
        if (IsLost || GameSpeedManager.GameSpeed == GameSpeed.Paused) return;
        GameSpeedManager.SetGameSpeed(speed ?? (GameSpeed)_dice.Range((int)GameSpeed.One, (int)GameSpeed.Eight + 1),
            sendEvent: true);
        var end = Clock.Now + gameSeconds;
        while (Clock.Now < end && Clock.TimeScale > 0 && !IsLost) Game.Step(_dice.Range(0.02f, Clock.LongestFrame));
        Clock.WallTime = Clock.WallTime.AddSeconds(gameSeconds);
        if (_dice.OneIn(4) && !IsLost) GameSpeedManager.ToggleGameSpeedZero();
    }

    void PassAnHour()
    {
        Wait(Hour, GameSpeed.Four);
        GoBackToTown();
    }

    void GoBackToTown()
    {
        for (var steps = 0; steps < MostStepsBack; steps++)
        {
            if (LoadingScreen.IsLoading) _voyage.Load(() => { });
            if (IsLost) BeginAgain();
            else if (!_player.StepBack() && !HasBegunToSpeak()) return;
        }
        Log.Error($"No way leads back to the running town.\n{PlayReport.Write()}");
        BeginAgain();
    }

    /// <summary>In the running town whoever waits to speak does so soon.</summary>
    bool HasBegunToSpeak()
    {
        if (!IsAwaited() || !GameSpeedManager.IsRunning) return false;
        var delay = DialoguePanel.Instance!.Askers.Max(asker => asker?.Delay ?? 0);
        if (Game.RunUntil(() => !IsAwaited(), delay + 2, frame: 0.1f)) return true;
        Log.Error($"Somebody waits to speak, and nobody knows for what.\n{PlayReport.Write()}");
        return false;

        static bool IsAwaited() => DialoguePanel.Instance is { IsBusy: true, CurrentDialogue: null };
    }

    void BeginAgain()
    {
        Remember(nameof(BeginAgain));
        Loads++;
        var hasLeft = !CarelessPlayer.IsInTown && !App.QuitRequested && !LoadingScreen.IsShown;
        if (hasLeft && Session.Profile!.TryGetMostRecentlySavedRun(out var run)) _voyage.Load(() => run.Continue());
        else
        {
            _voyage.Dispose();
            StartProgram();
        }
    }

    void SaveAndLoad()
    {
        if (IsLost || Session.Profile!.ActiveRun is not { IsNamed: true } run) return;
        Remember(nameof(SaveAndLoad));
        Loads++;
        _voyage.Save();
        var (before, quests, berth) = (Census.Take(), Census.TakeQuests(), Census.Berth.Take());
        List<string> after = [];
        _voyage.Load(() =>
        {
            run.Load(run.MostRecentSave!);
            Game.RunUntil(() => !LoadingScreen.IsLoading, frame: 0.0001f);
            after = Census.Take();
            quests.RemoveAll(Census.TakeQuests().Contains);
            // A town that was saved on the open chart arrives first.
            Game.Run(0.01f);
        });
        var lies = Census.Berth.Take();
        if (!berth.IsWorth(lies)) Log.Error($"A load took way or energy: {berth} became {lies}");
        if (!before.SequenceEqual(after))
            Log.Error($"A load changed the town: [{string.Join(", ", before.Except(after))}] "
                + $"became [{string.Join(", ", after.Except(before))}]");
        if (quests.Count > 0) Log.Error($"A load forgot quests: {string.Join(", ", quests)}");
    }

    void Remember(string deed)
    {
        Trace?.Invoke(deed);
        _deeds.Enqueue(deed);
        if (_deeds.Count > DeedsRemembered) _deeds.Dequeue();
    }

    void NoteFault(LogEntry entry)
    {
        if (entry.Level == LogLevel.Info) return;
        var kind = string.Concat(entry.Message.Where(letter => !char.IsDigit(letter))) + entry.Exception?.TargetSite;
        if (Faults.ContainsKey(kind)) return;
        var callers = entry.Exception is null ? $"\n{new StackTrace(true)}" : "\n";
        Faults[kind] = $"{entry}{callers}  in order {Orders}, after: {string.Join("; ", _deeds)}";
        Trace?.Invoke($"{entry}");
    }
}

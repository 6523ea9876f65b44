using Wrackle.Tests;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>What a large town costs without a window. Paths are searched on the game's thread here, so they count too.</summary>
sealed class TownCommand(Voyage voyage, LargeTown town)
{
    sealed record Options(int Drifters = 100, int Days = 2, string? SaveFolder = null);

    const string Usage = "town [--drifters N] [--days N] [--save DIR]";

    /// <summary>Each turn has so many frames at speed One, and as many at speed Eight.</summary>
    const int FramesATurn = 150;

    /// <summary>Until everybody has work, and the runtime has optimised the code: about a day.</summary>
    const int TurnsToSettle = 27;
    const int Repeats = 3;

    readonly List<double> _frames = [];
    readonly List<float> _busyShares = [];
    double _fastMilliseconds, _fastGameSeconds;
    long _garbage;

    static List<Agent> Drifters => Community.PlayerCommunity!.Agents;

    static PlayerRun PlayerRun => Session.Profile!.ActiveRun!;

    /// <summary>0 when nobody died and nothing was wrong.</summary>
    public static int Run(string[] args)
    {
        if (Parse(args, new()) is not { Drifters: >= 3, Days: > 0 } options)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        using var voyage = new Voyage(new(SaveFolder: options.SaveFolder, World: "classic_world"));
        var town = new LargeTown(voyage.Game, options.Drifters);
        town.Grow();
        var warmUp = new TownCommand(voyage, town);
        for (var turn = 0; turn < TurnsToSettle; turn++) warmUp.PlayTurn();
        new TownCommand(voyage, town).Measure(options.Days);
        return voyage.Errors.Count == 0 && Drifters.Count >= options.Drifters ? 0 : 1;
    }

    static Options? Parse(string[] args, Options options) => args switch
    {
        [] => options,
        ["--drifters", var people, .. var rest] when int.TryParse(people, out var number) =>
            Parse(rest, options with { Drifters = number }),
        ["--days", var days, .. var rest] when int.TryParse(days, out var number) => Parse(rest, options with { Days = number }),
        ["--save", var folder, .. var rest] => Parse(rest, options with { SaveFolder = folder }),
        _ => null,
    };

    static double Median(IEnumerable<double> values)
    {
        double[] sorted = [.. values.Order()];
        return sorted[sorted.Length / 2];
    }

    void Measure(int days)
    {
        for (var day = 1; day <= days; day++) PlayDay(day);
        // Only now: a town without a name makes no autosaves, which would be written within a frame here.
        PlayerRun.SetCommunityName("Longquay");
        var save = Median(Enumerable.Range(0, Repeats).Select(_ => MeasureSave()));
        var load = Median(Enumerable.Range(0, Repeats).Select(_ => ThreadTime.Measure(voyage.Reload)));
        voyage.Audit();
        Console.WriteLine($"drifters {Drifters.Count}, buildings {LargeTown.Buildings}, "
            + $"frame ms median {Median(_frames):F2} worst {_frames.Max():F1}, "
            + $"game seconds per second {1000 * _fastGameSeconds / _fastMilliseconds:F0}, "
            + $"garbage KB per frame {_garbage / 1024.0 / _frames.Count:F1}, save ms {save:F0}, load ms {load:F0}, "
            + $"errors {voyage.Errors.Count}");
    }

    void PlayDay(int day)
    {
        var (today, timeOfDay) = (AutomaticPlayer.Day, AutomaticPlayer.TimeOfDay);
        _busyShares.Clear();
        while (AutomaticPlayer.Day == today || AutomaticPlayer.TimeOfDay < timeOfDay) PlayTurn();
        voyage.Audit();
        Console.WriteLine($"day {day}: housed {Drifters.Count(drifter => drifter.ReservedHouse.Exists())}, "
            + $"busy by day {_busyShares.Average():P0}, days of food {Steward.DaysOfFood:F1} and drink {Steward.DaysOfDrink:F1}");
    }

    void PlayTurn()
    {
        if (TimeManager.ReturnIsDayTime())
        {
            town.GiveOrders();
            _busyShares.Add((float)Drifters.Count(drifter => drifter.Assignment is { IsIdleProject: false }) / Drifters.Count);
        }
        RunFast();
        RunAtSpeedOne();
    }

    void RunFast()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.Eight, sendEvent: true);
        var start = Clock.Now;
        _fastMilliseconds += ThreadTime.Measure(() => voyage.Game.Run(FramesATurn / 60f));
        _fastGameSeconds += Clock.Now - start;
    }

    void RunAtSpeedOne()
    {
        GameSpeedManager.SetGameSpeed(GameSpeed.One, sendEvent: true);
        var step = () => voyage.Game.Step();
        _frames.EnsureCapacity(_frames.Count + FramesATurn);
        var allocated = GC.GetAllocatedBytesForCurrentThread();
        for (var frame = 0; frame < FramesATurn; frame++) _frames.Add(ThreadTime.Measure(step));
        _garbage += GC.GetAllocatedBytesForCurrentThread() - allocated;
    }

    /// <summary>Only the capture: a worker writes the file while play goes on.</summary>
    double MeasureSave()
    {
        voyage.Game.Run(Session.Platform.MinimumSaveInterval + 1, frame: 0.1f);
        Clock.WallTime = Clock.WallTime.AddMinutes(1);
        Workers.RunInline.Value = false;
        var milliseconds = ThreadTime.Measure(() =>
        {
            if (PlayerRun.Save(PlayerRun.CommunityName, SaveType.Manual) is not SaveFault.None and var fault)
                Log.Error($"The town wasn't saved: {fault}");
        });
        WrackleSaveTask.FinishRunning();
        Workers.RunInline.Value = true;
        return milliseconds;
    }
}

using System.Diagnostics;
using Wrackle.Tests;
using WrackleGame;

namespace Wrackle.Bench;

/// <summary>The automatic player's whole game without a window, a line a day.</summary>
static class VoyageCommand
{
    const string Usage = "voyage [--seed N] [--days N] [--heart barge_heart] [--preset relaxed] [--world classic_world] "
        + "[--rules 'dietVitalMode: ConsumptionRate, hungerResetOnConsume: true'] [--habit NeverSails,TakesNobody] "
        + "[--tutorial] [--reload] [--from SAVE.wv] [--save DIR] [--verbose]";

    static Community Town => Community.PlayerCommunity!;

    /// <summary>0 when nobody died or suffered, nothing was wrong, and the town arrived or played the days asked for.</summary>
    public static int Run(string[] args)
    {
        if (Parse([.. args.Where(arg => arg != "--verbose")], new()) is not { } options)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        using var voyage = new Voyage(options);
        if (args.Contains("--verbose")) Log.Written.Value.Add(PrintInformation);
        var (watch, daysBefore) = (Stopwatch.StartNew(), AutomaticPlayer.Day - 1);
        while (!voyage.IsOver)
        {
            voyage.PlayDay();
            Console.WriteLine(DescribeDay(voyage));
            if (args.Contains("--verbose"))
                Console.WriteLine($"    {voyage.Player.Intentions}\n    has {DescribeStock()}\n    did {DescribeLabour(voyage)}");
        }
        if (options.SaveFolder is not null && !AutomaticPlayer.HasArrived) LeaveTown(voyage);
        if (args.Contains("--verbose")) Console.WriteLine($"achieved {DescribeAchievements()}");
        Console.WriteLine(voyage.Pace.Verdict);
        var speed = (voyage.DaysPlayed - daysBefore) * TimeManager.CycleDuration / watch.Elapsed.TotalSeconds;
        Console.WriteLine($"day {voyage.DaysPlayed}, ended {(AutomaticPlayer.HasArrived ? "true" : "false")}, "
            + $"drifters {Town.Agents.Count}, dead {voyage.Dead}, fell ill {voyage.Illnesses}, "
            + $"buildings {LargeTown.Buildings}, errors {voyage.Errors.Count}, game seconds per second {speed:F0}");
        var isSound = voyage is { Dead: 0, Errors.Count: 0, Pace.HasSeenHardship: false };
        return isSound && (AutomaticPlayer.HasArrived || args.Contains("--days")) ? 0 : 1;
    }

    static Voyage.Options? Parse(string[] args, Voyage.Options options) => args switch
    {
        [] => options,
        ["--seed", var seed, .. var rest] when int.TryParse(seed, out var number) => Parse(rest, options with { Seed = number }),
        ["--days", var days, .. var rest] when int.TryParse(days, out var number) => Parse(rest, options with { Days = number }),
        ["--heart", var heart, .. var rest] => Parse(rest, options with { Heart = heart }),
        ["--preset", var preset, .. var rest] => Parse(rest, options with { Preset = preset }),
        ["--save", var folder, .. var rest] => Parse(rest, options with { SaveFolder = folder }),
        ["--from", var save, .. var rest] => Parse(rest, options with { From = save }),
        ["--world", var world, .. var rest] => Parse(rest, options with { World = world }),
        ["--rules", var rules, .. var rest] => Parse(rest, options with { Rules = rules }),
        ["--habit", var words, .. var rest] when Enum.TryParse<Habit>(words, out var habit) =>
            Parse(rest, options with { Habit = habit }),
        ["--tutorial", .. var rest] => Parse(rest, options with { Tutorial = true }),
        ["--reload", .. var rest] => Parse(rest, options with { Reload = true }),
        _ => null,
    };

    // The automatic player's view is wherever it last clicked. Whoever opens the save expects the heart.
    static void LeaveTown(Voyage voyage)
    {
        CameraController.Instance!.LoadPreset(overridePosition: true);
        voyage.Save();
    }

    // Warnings and errors are printed anyway.
    static void PrintInformation(LogEntry entry)
    {
        if (entry.Level == LogLevel.Info) Console.WriteLine($"    {entry}");
    }

    static string DescribeDay(Voyage voyage)
    {
        var built = voyage.Pace.FinishedOn.Where(first => first.Value == voyage.DaysPlayed).Select(first => first.Key).ToList();
        var quests = GameManager.StoryManager!.ActiveQuests.Select(quest => quest.Properties.Name);
        var learnt = GameSettings.Instance!.TechTree.Nodes.Count(node => node.IsUnlocked());
        return $"day {voyage.DaysPlayed}: drifters {Town.Agents.Count}, sailed {voyage.Player.Sailed:F0}, "
            + $"east {GameManager.WorldManager!.World!.DistanceEast:F0}, buildings {LargeTown.Buildings}, learnt {learnt}, "
            + $"weight {Engine.TownWeight:F0}/{Engine.TownTugCapacity:F0}, range {Engine.ReturnRange():F0}, "
            + $"days of food {Steward.DaysOfFood:F1} and drink {Steward.DaysOfDrink:F1}, "
            + $"dirt {DescribeDirt()}, fell ill {voyage.Illnesses}"
            + $", quests [{string.Join(' ', quests)}]" + (built.Count > 0 ? $", new: {string.Join(' ', built)}" : "");
    }

    static string DescribeDirt()
    {
        var levels = Town.Agents.Select(drifter => drifter.Vitals.Pollution.Level).DefaultIfEmpty().ToList();
        return $"{levels.Average():F1} to {levels.Max():F1}";
    }

    static string DescribeLabour(Voyage voyage) => string.Join(", ", voyage.Labour.OrderByDescending(job => job.Value)
        .Select(job => $"{job.Key} {100 * job.Value / voyage.Labour.Values.Sum()}%"));

    static string DescribeAchievements() => string.Join(", ",
        Assets.All<AchievementBase>().Where(Session.Profile!.IsAchievementUnlocked).Select(deed => ((Asset)deed).Name));

    static string DescribeStock() => string.Join(", ",
        from kind in ItemSettings.Current.ItemProperties
        let count = Town.Inventory.ReturnCount(kind)
        where count > 0
        select $"{kind.Name} {count}");
}

using Wrackle.Tests;

namespace Wrackle.Bench;

/// <summary>The careless player on a range of seeds: a line for each, and every kind of fault with what led to it.</summary>
static class CarelessCommand
{
    const string Usage = "careless [--seed N] [--seeds N] [--days N] [--from SAVE.wv]... [--flail] [--trace] [--controls]";

    /// <summary>After so many kinds the rest are only their consequences.</summary>
    const int MostFaults = 6;
    const int TwitchesInAFit = 150;
    const int DaysBetweenRests = 2;

    /// <param name="Seed">The first.</param>
    /// <param name="Seeds">How many are played.</param>
    /// <param name="Days">On each.</param>
    /// <param name="Towns">Saves that take turns with a new game.</param>
    /// <param name="Flags">The options without a value.</param>
    sealed record Options(int Seed, int Seeds, int Days, string[] Towns, string[] Flags);

    public static int Run(string[] args)
    {
        if (Parse(args, new(1, 1, 10, [], [])) is not { } options)
        {
            Console.Error.WriteLine(Usage);
            return 2;
        }
        // A fault that is logged in every frame is told once.
        Console.SetError(TextWriter.Null);
        return Enumerable.Range(options.Seed, options.Seeds).Sum(seed => Play(seed, options)) == 0 ? 0 : 1;
    }

    static Options? Parse(string[] args, Options options) => args switch
    {
        [] => options,
        ["--seed", var seed, .. var rest] when int.TryParse(seed, out var number) => Parse(rest, options with { Seed = number }),
        ["--seeds", var all, .. var rest] when int.TryParse(all, out var number) => Parse(rest, options with { Seeds = number }),
        ["--days", var days, .. var rest] when int.TryParse(days, out var number) => Parse(rest, options with { Days = number }),
        ["--from", var save, .. var rest] => Parse(rest, options with { Towns = [.. options.Towns, save] }),
        ["--flail" or "--trace" or "--controls", .. var rest] =>
            Parse(rest, options with { Flags = [.. options.Flags, args[0]] }),
        _ => null,
    };

    static int Play(int seed, Options options)
    {
        var start = new Voyage.Options(seed, Heart: seed % 3 == 0 ? "barge_heart" : "town_heart", Tutorial: seed % 5 == 0,
            From: options.Towns.ElementAtOrDefault(seed % (options.Towns.Length + 1)));
        using var rampage = new Rampage(start, isRich: seed % 7 != 0)
        {
            Trace = options.Flags.Contains("--trace") ? Console.WriteLine : null,
        };
        try
        {
            for (var rested = 0f; rampage.DaysPlayed < options.Days && rampage.Faults.Count < MostFaults;)
            {
                if (options.Flags.Contains("--flail")) rampage.Flail(TwitchesInAFit);
                else rampage.TakeTurn();
                if (rampage.DaysPlayed < rested + DaysBetweenRests) continue;
                rampage.LeaveAlone();
                rested = rampage.DaysPlayed;
            }
        }
        catch (Exception error) { Log.Exception(error); }

        foreach (var fault in rampage.Faults.Values) Console.WriteLine(fault);
        if (options.Flags.Contains("--controls"))
            Console.WriteLine(string.Join(", ", rampage.Worked.Select(times => $"{times.Key} {times.Value}").Order()));
        Console.WriteLine($"seed {seed}, from {Path.GetFileNameWithoutExtension(start.From) ?? "a new game"}, "
            + $"days {rampage.DaysPlayed:F1}, orders {rampage.Orders}, loads {rampage.Loads}, faults {rampage.Faults.Count}");
        return rampage.Faults.Count;
    }
}

using System.Diagnostics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A game in a process of its own that does nothing but save, until somebody ends it.</summary>
public sealed class EndlessSaver : SaveTest
{
    public const string Command = "save-endlessly";

    EndlessSaver(string folder) : base(folder) { }

    public static Process Start(string folder)
    {
        var start = new ProcessStartInfo(System.Environment.ProcessPath!, [typeof(EndlessSaver).Assembly.Location, Command, folder])
        {
            RedirectStandardOutput = true,
        };
        return Process.Start(start)!;
    }

    public static int SaveEndlessly(string folder)
    {
        var game = new EndlessSaver(folder);
        game.StartTown();
        Time.Restore(Enumerable.Repeat(new DayPersistentData(Time.CurrentDay!), 2_000));
        Run.SaveBeforeSuspend();
        Console.WriteLine("saving");
        while (true)
        {
            Time.CurrentDay!.SetPercentualTime(Dice.Shared.Fraction());
            Run.SaveBeforeSuspend();
        }
    }
}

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
        var start = new ProcessStartInfo(Environment.ProcessPath!, [typeof(EndlessSaver).Assembly.Location, Command, folder])
        {
            RedirectStandardOutput = true,
        };
        return Process.Start(start)!;
    }

    public static int SaveEndlessly(string folder)
    {
        var game = new EndlessSaver(folder);
        game.StartTown();
        for (var day = 0; day < 2_000; day++) game.Time.Days.Add(new() { CurrentTime = Dice.Shared.Fraction() });
        game.Run.SaveBeforeSuspend();
        Console.WriteLine("saving");
        while (true)
        {
            game.Time.Days[0].CurrentTime++;
            game.Run.SaveBeforeSuspend();
        }
    }
}

using System.Diagnostics;
using WrackleGame;

namespace Wrackle.Tests;

/// <summary>A process that writes two saves in turn over one file, until somebody ends it.</summary>
public static class EndlessSaver
{
    public const string Command = "save-endlessly";

    public static Process Start(string target, string one, string other) =>
        Process.Start(new ProcessStartInfo(Environment.ProcessPath!,
            [typeof(EndlessSaver).Assembly.Location, Command, target, one, other])
        {
            RedirectStandardOutput = true,
        })!;

    public static int SaveEndlessly(string target, string one, string other)
    {
        var user = new DefaultUser();
        byte[][] saves = [File.ReadAllBytes(one), File.ReadAllBytes(other)];
        user.SaveFile(target, saves[0], null);
        Console.WriteLine("saving");
        for (var turn = 1; ; turn = 1 - turn) user.SaveFile(target, saves[turn], null);
    }
}

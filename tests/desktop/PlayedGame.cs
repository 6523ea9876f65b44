/*
 * Starts a virtual X screen, then the game on it, and lets a test drive the game with xdotool and
 * read its answers. Input goes through Input, Click, Key and Press; state comes back through the
 * report file, which Read parses and Await polls until a value holds. IsWarm looks at the screen's
 * pixels directly. The screen must be up before the game or xdotool starts, because both need its
 * display name.
 */
using System.Diagnostics;

namespace Wrackle.Tests;

/// <summary>
/// The real program on a virtual screen, played with real mouse and key events. It reports its state in a file.
/// </summary>
sealed class PlayedGame : IDisposable
{
    const int Width = 1280, Height = 800;

    readonly Process _screen, _game;
    readonly string _display, _report, _picture;

    public PlayedGame(string dataFolder)
    {
        _report = Path.Combine(dataFolder, "report.txt");
        _picture = Path.Combine(dataFolder, "Xvfb_screen0");
        // A report left by an earlier run would otherwise be read as this game's state.
        File.Delete(_report);
        // With -displayfd 1, Xvfb picks a free display and writes its number to standard output;
        // -fbdir makes it keep its pixels in a file in the data folder.
        string[] screen = ["-displayfd", "1", "-screen", "0", $"{Width}x{Height}x24", "-fbdir", dataFolder];
        _screen = Process.Start(new ProcessStartInfo("Xvfb", screen)
        {
            RedirectStandardOutput = true,
            RedirectStandardError = true,
        })!;
        // Blocks until Xvfb has written the number, which it does once it is ready for clients.
        _display = ":" + _screen.StandardOutput.ReadLine();
        var program = Path.Combine(AppContext.BaseDirectory, "wrackle.dll");
        // The executable that runs the tests also serves as the host for the game's dll.
        _game = Start(Environment.ProcessPath!, program, "--data", dataFolder, "--window", $"{Width}x{Height}",
            "--quality", "low", "--report", _report);
    }

    /// <summary>Waits for its clean end.</summary>
    public void AwaitEnd()
    {
        Assert.True(_game.WaitForExit(20_000), "The game didn't end");
        Assert.Equal(0, _game.ExitCode);
    }

    /// <summary>
    /// Gives what follows "property: " on the first line that starts so, or an empty string when
    /// the report or the line isn't there.
    /// </summary>
    public string Read(string property)
    {
        if (!File.Exists(_report)) return "";
        var start = property + ": ";
        return File.ReadLines(_report).FirstOrDefault(line => line.StartsWith(start, StringComparison.Ordinal))?[start.Length..]
            ?? "";
    }

    public void Await(string property, string value, int seconds = 90) =>
        Await(property, found => found == value, value, seconds);

    public void Await(string property, Func<string, bool> holds, string wanted, int seconds = 90)
    {
        var waited = Stopwatch.StartNew();
        // The condition is tested before the exit, so a value in the last report counts even when
        // the game has already ended.
        while (!holds(Read(property)))
        {
            Assert.False(_game.HasExited, $"The game ended while {property} should have become {wanted}");
            if (waited.Elapsed > TimeSpan.FromSeconds(seconds))
                Assert.Fail(
                    $"{property} never became {wanted}:\n{(File.Exists(_report) ? File.ReadAllText(_report) : "no report")}");
            Thread.Sleep(20);
        }
    }

    /// <summary>A control of the UI, by its name, where it is now.</summary>
    public void Press(string button)
    {
        Await("buttons", buttons => Find(buttons, button) is not null, $"with '{button}'");
        // It may still be on its way into the window.
        string[]? place = null, before;
        // Repeats until two readings 0.4 seconds apart are equal. The first pass has nothing to
        // compare with, so there are at least two.
        do
        {
            before = place;
            Input("sleep", "0.4");
            place = Find(Read("buttons"), button);
        }
        while (place is null || before is null || !place.SequenceEqual(before));
        // The position is the last two words of the entry; counting from the end allows for spaces
        // in the name.
        Click(place[^2], place[^1]);
    }

    /// <summary>Whether the player sees wood or paper there, and not water or nothing.</summary>
    public bool IsWarm(int x, int y)
    {
        // The screen's file ends with its pixels: blue, green, red and nothing.
        using var screen = File.Open(_picture, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
        // Counting from the end skips the file's header, whatever its length. The pixel at 0, 0
        // lies 4 * 1280 * 800 = 4,096,000 bytes before the end, and the one at 1279, 799 only 4.
        screen.Position = screen.Length - 4 * (Width * (Height - y) - x);
        var (blue, _, red) = (screen.ReadByte(), screen.ReadByte(), screen.ReadByte());
        return red > blue;
    }

    /// <summary>
    /// Entries are separated by "; ", and the space after the name keeps "Play" from matching
    /// "Player".
    /// </summary>
    static string[]? Find(string buttons, string name) =>
        buttons.Split("; ").FirstOrDefault(entry => entry.StartsWith(name + " ", StringComparison.Ordinal))?.Split(' ');

    public void Click(string x, string y) =>
        Input("mousemove", x, y, "sleep", "0.2", "mousedown", "1", "sleep", "0.1", "mouseup", "1");

    public void Key(string key) => Input("keydown", key, "sleep", "0.1", "keyup", key);

    /// <summary>Commands of xdotool.</summary>
    public void Input(params string[] commands)
    {
        // Waiting for xdotool makes its sleep commands hold up the test as well, and keeps
        // successive inputs in order.
        using var tool = Start("xdotool", commands);
        tool.WaitForExit();
    }

    Process Start(string program, params string[] arguments)
    {
        var start = new ProcessStartInfo(program, arguments);
        // Set for the game and xdotool alike, so that both reach the virtual screen and not the
        // desktop of whoever runs the tests.
        start.Environment["DISPLAY"] = _display;
        start.Environment["SDL_VIDEO_DRIVER"] = "x11";
        return Process.Start(start)!;
    }

    public void Dispose()
    {
        // The game may have ended by itself, as after AwaitEnd; the screen has to be killed in
        // either case.
        if (!_game.HasExited) _game.Kill();
        _screen.Kill();
    }
}

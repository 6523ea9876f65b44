using System.Diagnostics;
using SkiaSharp;

namespace Wrackle.Tests;

/// <summary>The usual driver of a virtual screen forgives what those of real graphics cards don't.</summary>
public sealed class StrictDriverTests : IDisposable
{
    const int Width = 640, Height = 360;

    readonly string _folder = Directory.CreateTempSubdirectory("wrackle-strict").FullName;
    readonly Process _screen = Process.Start(new ProcessStartInfo("Xvfb", ["-displayfd", "1"])
    {
        RedirectStandardOutput = true,
        RedirectStandardError = true,
    })!;

    string Shot => Path.Combine(_folder, "shot.png");

    /// <param name="missing">What the driver doesn't know, by the names of OpenGL's extensions.</param>
    /// <returns>What the game complains of.</returns>
    async Task<string> ShowHarbour(string quality, string missing)
    {
        var game = new ProcessStartInfo(Environment.ProcessPath!,
        [
            Path.Combine(AppContext.BaseDirectory, "wrackle.dll"), "--data", _folder, "--window", $"{Width}x{Height}",
            "--scene", "Harbour", "--light", "noon", "--quality", quality, "--after", "0", "--shot", Shot, "--quit",
        ]) { RedirectStandardError = true };
        game.Environment["DISPLAY"] = ":" + _screen.StandardOutput.ReadLine();
        game.Environment["SDL_VIDEO_DRIVER"] = "x11";
        game.Environment["MESA_GL_VERSION_OVERRIDE"] = "3.3";
        game.Environment["MESA_EXTENSION_OVERRIDE"] = "-" + missing;
        using var played = Process.Start(game)!;
        var complaints = played.StandardError.ReadToEndAsync();
        if (!played.WaitForExit(TimeSpan.FromMinutes(5))) played.Kill();
        Assert.Equal(0, played.ExitCode);
        return await complaints;
    }

    public void Dispose()
    {
        _screen.Kill();
        _screen.Dispose();
        Directory.Delete(_folder, recursive: true);
    }

    [LinuxFact]
    public async Task The_sun_shines_where_a_framebuffer_must_say_that_it_has_no_colour_to_read()
    {
        // As on Macs, and on every card that knows no more than OpenGL 3.3.
        Assert.DoesNotContain("The graphics card can't", await ShowHarbour("medium", missing: "GL_ARB_ES2_compatibility"));
    }

    [LinuxFact]
    public async Task Who_has_a_card_that_refuses_the_best_picture_sees_a_plainer_one()
    {
        Assert.Contains("The graphics card can't", await ShowHarbour("high", missing: "GL_ARB_texture_float"));
        using var shot = SKBitmap.Decode(Shot);
        Assert.True(shot.GetPixel(Width / 2, Height - 20).Blue > 90, "There is no sea");
    }
}

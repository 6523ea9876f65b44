using System.Globalization;

namespace WrackleDesktop;

/// <summary>What the command line asks for; with it the game can be seen and measured without a player.</summary>
sealed record Options
{
    public const string Usage = """
        Options:
          --continue                  open the newest save
          --scene NAME                open a scene or showroom
          --data DIR                  keep saves, settings and logs here
          --window WxH                the window's size
          --quality low|medium|high
          --light HOUR                hold the light of noon, dusk, twilight or night
          --after SECONDS             when the next three happen (3)
          --shot FILE                 save a screenshot
          --stats                     print what a frame costs
          --quit                      end the game
          --report FILE               keep the game's state in a file, for tests
          --bake DIR                  make all models and icons, without a window
          --help                      print this
        """;

    public bool Help { get; init; }

    public bool Continue { get; init; }

    /// <summary>Where saves, settings and logs go in place of the system's folders.</summary>
    public string? Data { get; init; }
    public (int Width, int Height)? Window { get; init; }
    public Quality? Quality { get; init; }
    public string? Scene { get; init; }
    public LightPreset? Light { get; init; }

    /// <summary>Saves an image here once <see cref="After"/> has passed.</summary>
    public string? Shot { get; init; }

    /// <summary>Seconds from the first frame to the shot, the statistics and the end.</summary>
    public float After { get; init; } = 3;
    public bool Stats { get; init; }

    /// <summary>Keeps a file up to date with what is going on, for tests that play with real keys and clicks.</summary>
    public string? Report { get; init; }
    public bool Quit { get; init; }

    /// <summary>Makes all models and icons, keeps them here and ends.</summary>
    public string? Bake { get; init; }

    public static bool TryParse(string[] args, out Options options, out string fault)
    {
        options = new();
        fault = "";
        for (var i = 0; i < args.Length; i++)
        {
            var name = args[i];
            if (name is "--stats") options = options with { Stats = true };
            else if (name is "--help" or "-h") options = options with { Help = true };
            else if (name is "--continue") options = options with { Continue = true };
            else if (name is "--quit") options = options with { Quit = true };
            else if (i + 1 == args.Length) fault = $"'{name}' is not an option or lacks its value.\n{Usage}";
            else if (options.With(name, args[++i]) is { } changed) options = changed;
            else fault = $"'{name} {args[i]}' is not understood.\n{Usage}";
            if (fault.Length > 0) return false;
        }
        return true;
    }

    Options? With(string name, string value) => name switch
    {
        "--data" => this with { Data = Path.GetFullPath(value) },
        "--window" when ParseSize(value) is { } size => this with { Window = size },
        "--quality" when Enum.TryParse<Quality>(value, ignoreCase: true, out var quality) && Enum.IsDefined(quality) =>
            this with { Quality = quality },
        "--scene" => this with { Scene = value },
        "--report" => this with { Report = Path.GetFullPath(value) },
        "--bake" => this with { Bake = Path.GetFullPath(value) },
        "--light" when ParseLight(value) is { } light => this with { Light = light },
        "--shot" => this with { Shot = Path.GetFullPath(value) },
        "--after" when float.TryParse(value, NumberStyles.Float, CultureInfo.InvariantCulture, out var seconds) && seconds >= 0
            => this with { After = seconds },
        _ => null,
    };

    static LightPreset? ParseLight(string name) => name switch
    {
        "noon" => LightPreset.Noon,
        "dusk" => LightPreset.Dusk,
        "twilight" => LightPreset.Twilight,
        "night" => LightPreset.Night,
        _ => null,
    };

    static (int, int)? ParseSize(string text)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && IsSide(parts[0], out var width) && IsSide(parts[1], out var height) ? (width, height) : null;

        static bool IsSide(string part, out int side) =>
            int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out side) && side is >= 64 and <= 16384;
    }
}

namespace WrackleDesktop;

/// <summary>What a frame may cost.</summary>
sealed record QualityLevel
{
    /// <summary>Light is computed for vertices instead of pixels, and shown without further passes.</summary>
    public bool IsCheap { get; init; }

    /// <summary>Side of the shadow map in pixels; 0 for none.</summary>
    public int Shadows { get; init; }
    public bool Reflects { get; init; }

    /// <summary>Samples for each pixel; 1 smooths edges afterwards instead.</summary>
    public int Samples { get; init; } = 1;

    public int Lamps { get; init; } = SceneData.MostLamps;

    public LevelOfDetail Detail { get; init; }

    /// <summary>Pixels of the world's image for those of the window.</summary>
    public static int Scaled(float pixels) => Math.Max(1, (int)(pixels * Display.RenderScale));

    public static QualityLevel Of(Quality quality) => quality switch
    {
        Quality.Low => new() { IsCheap = true, Lamps = 8, Detail = new(0, 100, TinyBelow: 90, SkippedBelow: 4) },
        Quality.Medium => new() { Shadows = 1024, Detail = new(0, 80, TinyBelow: 60) },
        _ => new() { Shadows = 2048, Reflects = true, Samples = 4, Detail = new(45, 120) },
    };
}

namespace Keel;

/// <summary>How far from what the camera looks at shadows are still drawn, in metres. Nearer ones are finer.</summary>
public static class Shadows
{
    static readonly PerProcess<float> Current = new(() => 240);

    public static float Distance { get => Current.Value; set => Current.Value = Math.Max(1, value); }
}

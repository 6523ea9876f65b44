namespace Keel;

/// <summary>The icons of the loaded content.</summary>
public static class Icons
{
    static readonly PerProcess<IconSheet> Current = new(() => new());

    internal static IconSheet Sheet => Current.Value;

    /// <summary>The one that all icons are parts of.</summary>
    public static Texture Texture => Sheet.Texture;

    /// <summary>
    /// How far they are painted, 0 to 1, while that takes its time: at the first start, when it also bakes the models on them.
    /// </summary>
    public static float? PaintingProgress => Sheet.PaintingProgress;

    /// <summary>
    /// Paints all icons, or takes them from the cache. The host calls it when content is loaded and the models are open;
    /// a game without a window does without.
    /// </summary>
    public static void Paint() => Sheet.Paint(Cache.Of("icons"));
}

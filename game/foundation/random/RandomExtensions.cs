namespace WrackleGame;

public static class RandomExtensions
{
    /// <summary>A point in the rectangle, so far from its edges: two draws, x first.</summary>
    public static Vector2 RandomPosition(this Rect rect, float padding = 0)
    {
        if (padding > 0 && Math.Min(rect.Width, rect.Height) <= 2 * padding)
            Log.Warning("Rect random position padding exceeds rect size!");
        var x = Dice.Shared.Range(rect.X + padding, rect.Max.X - padding);
        return new(x, Dice.Shared.Range(rect.Y + padding, rect.Max.Y - padding));
    }
}

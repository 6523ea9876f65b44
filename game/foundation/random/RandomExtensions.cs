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

    /// <summary>
    /// A free place at the radius around the position. While none is found the radius grows, up to the maximum; then a blocked
    /// one has to do.
    /// </summary>
    public static Vector3 GetRandomPointInCircle(Vector3 position, float radius, float maximumRadius,
        Func<Vector3, bool> isBlocked)
    {
        while (true)
        {
            var place = position + Dice.Shared.OnSphere().Leveled().Direction() * radius;
            if (!isBlocked(place)) return place;
            if (radius >= maximumRadius)
            {
                Log.Warning($"Couldn't find random spot around position {position}, in radius of {radius}.");
                return place;
            }
            radius++;
        }
    }
}

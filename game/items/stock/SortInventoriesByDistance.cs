namespace WrackleGame;

/// <summary>The nearer first. It never answers 0, so of two equally far the one listed later ends up first.</summary>
public sealed class SortInventoriesByDistance : IComparer<Inventory>, IComparer<ItemDataInventory>
{
    public Vector3 Position { get; set; }

    /// <summary>As the crow flies to <see cref="Position"/>.</summary>
    public int Compare(Inventory? x, Inventory? y) =>
        Vector3.DistanceSquared(x!.Transform.Position, Position) < Vector3.DistanceSquared(y!.Transform.Position, Position)
            ? -1
            : 1;

    /// <summary>Along the paths that they were last given.</summary>
    public int Compare(ItemDataInventory? x, ItemDataInventory? y) =>
        x?.Path?.ReturnDistance() < y?.Path?.ReturnDistance() ? -1 : 1;
}

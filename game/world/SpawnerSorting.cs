namespace WrackleGame;

public static class SpawnerSorting
{
    /// <summary>The nearest to the town on the map first; equally near ones end up in reverse order.</summary>
    public static void ByDistanceToTownheart<T>(List<T> listToSort) where T : ISpawner
    {
        var townheart = WorldManager.TryReturnWorld(out var world) ? world.TownheartMapPosition : Vector2.Zero;
        var sorted = Enumerable.Reverse(listToSort)
            .OrderBy(spawner => spawner.WorldPosition2D.DistanceToSquared(townheart)).ToList();
        listToSort.Clear();
        listToSort.AddRange(sorted);
    }
}

namespace WrackleGame;

/// <summary>The kinds of ground that can be travelled. Navigators, targets and obstacles name any mix of them.</summary>
public static class Graph
{
    [Flags]
    public enum Type
    {
        None = 0,
        WaterSurface = 1,
        Constructions = 2,
        /// <summary>The walkable mesh of a landmark.</summary>
        VessaNavMesh = 16,
    }

    public static bool TypesMatch(Type first, Type second) => (first & second) != 0;
}

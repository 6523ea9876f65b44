namespace WrackleGame;

/// <summary>Hides what nobody has seen yet of one tile of the map.</summary>
public sealed class WorldMapFogOfWar : Component
{
    [Serializable]
    public sealed class PersistentData(Rect bounds, byte[] alphas)
    {
        readonly float[] _bounds = [bounds.X, bounds.Y, bounds.Width, bounds.Height];
        readonly byte[] _alphas = [.. alphas];

        public Rect Bounds => new(_bounds[0], _bounds[1], _bounds[2], _bounds[3]);
        public byte[] Alphas => _alphas;
    }

    public static void ScoutArea(Vector3 position, float radius) { }

    public static void ScoutRegion(IWorldRegion region) { }
}

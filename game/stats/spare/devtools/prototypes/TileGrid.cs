/*
 * Fills a grid with copies of one tile when the component starts, and again whenever Generate is
 * called.
 */
namespace WrackleGame;

/// <summary>Copies of one tile, a unit apart.</summary>
public sealed class TileGrid : Component
{
    [Authored] Template _tilePrefab = null!;
    [Authored] int _width = 1, _height = 1;

    public SceneObject[,] Tiles { get; private set; } = new SceneObject[0, 0];

    protected override void OnStarted() => Generate();

    public void Generate()
    {
        Tiles = new SceneObject[_width, _height];
        // The second index runs along Z: Tiles[2, 3] is placed at (2, 0, 3).
        for (var y = 0; y < _height; y++)
            for (var x = 0; x < _width; x++)
                Tiles[x, y] = _tilePrefab.Root.Instantiate(new Vector3(x, 0, y), Quaternion.Identity, Transform);
    }
}

namespace WrackleGame;

/// <summary>
/// Fits a building's template to the size in its definition when content is loaded: the box that the pointer hits, the node
/// markers that let drifters in, the builders' places, the decoration cells and the height of the alert icon.
/// </summary>
public sealed class BuildingLayout : Component
{
    public enum MarkerPattern
    {
        /// <summary>Drifters come as far as the door, in the middle of the front.</summary>
        Door,
        /// <summary>They also walk all along the rim, where other things dock.</summary>
        Rim,
        Middle,
    }

    public const float DeckHeight = 0.6f;
    const float EdgeDistance = 0.5f;

    [Authored] MarkerPattern _markers;
    /// <summary>From the water to the roof.</summary>
    [Authored] float _height = 4;
    /// <summary>Repeated for each cell of the building's decoration grid.</summary>
    [Authored] DecorationSlot? _cell;
    /// <summary>Where on the deck the middle of that grid lies.</summary>
    [Authored] Vector2 _gridCenter;
    [Authored] HierarchicalNodeMarker _primaryMarker = null!;
    [Authored] BoxCollider _collider = null!;
    [Authored] Transform? _icons;

    bool _isApplied;

    public void Apply(BuildableProperties properties)
    {
        if (_isApplied) return;
        _isApplied = true;
        _collider.Size = new(2 * properties.Width, _height, 2 * properties.Depth);
        _collider.Center = new(0, _height / 2, 0);
        if (_icons.Exists()) _icons.LocalPosition = new(0, _height + 1, 0);

        var (x, z) = (properties.Width - EdgeDistance, properties.Depth - EdgeDistance);
        _primaryMarker.Transform.LocalPosition = new(0, DeckHeight, _markers == MarkerPattern.Middle ? 0 : z);
        if (_markers == MarkerPattern.Rim) PlaceRimMarkers(x, z);
        if (_cell.Exists() && TryGet<DecorationSlots>(out var grid)) PlaceCells(_cell, grid);
        var slots = properties.Prefab.BuildSlots;
        if (slots.Slots.Length == 0) slots.Slots = [MakeSlot(0, 0, z), MakeSlot(0.35f, x / 2, z), MakeSlot(0.7f, -x / 2, z)];
    }

    void PlaceRimMarkers(float x, float z)
    {
        for (var along = -x; along < x; along++)
        {
            PlaceMarker(new(along, z));
            PlaceMarker(new(-along, -z));
        }
        for (var along = -z; along < z; along++)
        {
            PlaceMarker(new(-x, along));
            PlaceMarker(new(x, -along));
        }
    }

    void PlaceMarker(Vector2 place)
    {
        var marker = SceneObject.Inert("Rim");
        marker.Add<HierarchicalNodeMarker>();
        PlaceOnDeck(marker.Transform, place);
    }

    void PlaceCells(DecorationSlot cell, DecorationSlots grid)
    {
        var middle = new Vector2(grid.Width - 1, grid.Height - 1) / 2;
        for (var row = 0; row < grid.Height; row++)
            for (var column = 0; column < grid.Width; column++)
            {
                var place = _gridCenter + (new Vector2(column, row) - middle) * Decoration.WRACKLE_UNIT;
                PlaceOnDeck(cell.Instantiate(_primaryMarker.Transform).Transform, place);
            }
    }

    // Markers join the graph together with the primary one when they are its children.
    void PlaceOnDeck(Transform thing, Vector2 place)
    {
        thing.SetParent(_primaryMarker.Transform, keepWorld: false);
        thing.LocalPosition = place.Vector3TopDown(DeckHeight) - _primaryMarker.Transform.LocalPosition;
    }

    // Along the front and facing the work: that is where builders arrive and leave.
    static BuildSlot MakeSlot(float threshold, float x, float z) =>
        new() { Threshold = threshold, TransformData = new(new(x, DeckHeight, z), new(0, 180, 0), Vector3.One) };
}

namespace WrackleGame;

// A figure of which a digit is covered reads as another. So each has room of its own: the boards on the screen come first, then
// the distances at the compass, then what a course costs in all, and last what it costs on the way.
public sealed partial class WorldMap
{
    /// <summary>Of a cost on the way, and how far it stands over the course: in the units of the UI.</summary>
    static readonly Vector2 CostSize = new(64, 20), CostOffset = new(0, 17);

    /// <summary>Pixels of a plain screen that the pointer takes up with its sign, to the right and downwards.</summary>
    const float PointerSize = 42;

    /// <summary>The pointer's sign would lie on what a course costs.</summary>
    public bool HasCostBesidePointer
    {
        get
        {
            var (pointer, size) = (WrackleInputManager.MousePosition, PointerSize * Screen.Density);
            return Canvas.HasCostIn(new(pointer - new Vector2(0, size), new(size)));
        }
    }

    /// <summary>The distances at the compass and the costs along a course.</summary>
    public IEnumerable<RectTransform> ShownFigures =>
        Compass.ShownDistances.Concat(_distanceMarkers.Where(marker => marker.HasCost).Select(marker => marker.Cost));

    /// <summary>In that part of the screen.</summary>
    public bool HasDistanceIn(Rect area) => IsAnyIn(area, Compass.ShownDistances);

    bool HasRoomForCost(Vector3 place)
    {
        var (camera, pixels) = (_worldCameraController.Camera, _worldCameraController.PixelsPerUnitOfUi);
        var center = camera.WorldToScreen(place).AsVector2() + CostOffset * pixels;
        var area = new Rect(center - CostSize * pixels / 2, CostSize * pixels);
        return !Canvas.HasCostIn(area) && !IsAnyIn(area, Compass.ShownSigns) && !Canvas.IsUnderBoard(area);
    }

    bool IsAnyIn(Rect area, IEnumerable<RectTransform> signs) =>
        signs.Any(sign => _worldCameraController.ReturnScreenArea(sign).Overlaps(area));
}
